// Keeps scripts running while the app is in the background, so that an upload ends. Browsers do so by themselves.
// TODO: phones need a native module for it; until one is installed they give requests a few seconds of their own.
export const backgroundTimer = {
  start() {},
  stop() {},
};
