// Reanimated gives what it animates properties for tests, and React warns of each that reaches an element of a browser.
// Jest takes this file by its place.

import type { LinearGradientProps } from 'react-native-svg';

const svg = jest.requireActual<typeof import('react-native-svg')>('react-native-svg');

function LinearGradient({
  jestInlineStyle: _inlineStyle,
  jestAnimatedStyle: _style,
  jestAnimatedProps: _props,
  ...props
}: LinearGradientProps & Record<string, unknown>) {
  return <svg.LinearGradient {...props} />;
}

module.exports = { __esModule: true, ...svg, LinearGradient };
