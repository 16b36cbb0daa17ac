import { registerRootComponent } from 'expo';
import { startTransition } from 'react';
import { Platform } from 'react-native';
import { App, prepareApp } from '@/app';
import { config } from '@/core/config';
import { startCrashReports } from '@/core/crash_reports';

// Before all else, so that whatever fails from here on is reported.
if (config.BUGSNAG_MOBILE_API_KEY) startCrashReports();
prepareApp();

const register = () => registerRootComponent(App);
// React draws what begins as a transition in short steps, between which a browser can answer. A phone asks for the
// first drawing later, and a transition would only keep to itself what fails here.
if (Platform.OS === 'web') startTransition(register);
else register();
