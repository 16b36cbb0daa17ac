// Told when requests run, so that an upload ends although the app is in the background. Browsers see to that by
// themselves, and phones give the app a few seconds of their own. What would give it more takes one file a request.
export const backgroundTimer = {
  start() {},
  stop() {},
};
