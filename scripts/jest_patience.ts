import { configure } from '@testing-library/react';

// What takes a moment on an idle machine can take many seconds on a busy one.
configure({ asyncUtilTimeout: 20_000 });
