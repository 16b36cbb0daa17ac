import { registerRootComponent } from 'expo';
import { App, prepareApp } from '@/app';

prepareApp();
registerRootComponent(App);
