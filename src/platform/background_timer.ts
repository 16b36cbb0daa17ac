// Told when requests run, so that an upload ends although the app is in the background. Browsers see to that by
// themselves; phones give the app a few seconds of their own, and no module that gives it more is installed.
export const backgroundTimer = {
  start() {},
  stop() {},
};
