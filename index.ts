import { registerRootComponent } from 'expo';
import { startTransition } from 'react';
import { App, prepareApp } from '@/app';

prepareApp();
startTransition(() => registerRootComponent(App));
