import { registerRootComponent } from 'expo';
import { startTransition } from 'react';
import { App, prepareApp } from '@/app';

prepareApp();
// React draws what begins as a transition in short steps, between which a browser can answer.
startTransition(() => registerRootComponent(App));
