import { registerRootComponent } from 'expo';
import { startTransition } from 'react';
import { Platform } from 'react-native';
import { App, prepareApp } from '@/app';

// A browser draws the app here, and a transition leaves it room for other work in between.
const register = () => startTransition(() => registerRootComponent(App));

prepareApp();
// Phones ask for the app as soon as this file has run.
if (Platform.OS === 'web') setTimeout(register);
else register();
