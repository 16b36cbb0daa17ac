const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);
// Settings are written into the bundle, and a cached module would keep the old ones.
const settings = Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_'));
config.cacheVersion = JSON.stringify(settings.sort());

// A module runs when something of it is first used, not at the start.
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: true, inlineRequires: true },
});

// The compiled form of this library loads all of the browser's components at once, its source only those it uses.
const lists = '@shopify/flash-list';
config.resolver.resolveRequest = (context, name, platform) =>
  context.resolveRequest(
    context,
    platform === 'web' && name === lists ? `${lists}/src/index.ts` : name,
    platform,
  );

module.exports = config;
