import Svg, { Path } from 'react-native-svg';
import { Icon, type DrawingProps, type IconProps } from '@/ui/icon';

interface Drawing {
  width: number;
  height: number;
  path: string;
}

/** A filled drawing whose longer side is the icon's size. */
function drawn({ width, height, path }: Drawing) {
  const longer = Math.max(width, height);
  const Shapes = ({ color, style, getSize = () => 0 }: DrawingProps) => (
    <Svg
      width={getSize(width / longer)}
      height={getSize(height / longer)}
      viewBox={`0 0 ${width} ${height}`}
      style={style}
    >
      <Path d={path} fill={color} fillRule="evenodd" />
    </Svg>
  );
  return function FieldIcon(icon: IconProps) {
    return (
      <Icon {...icon}>
        <Shapes />
      </Icon>
    );
  };
}

export const IconFieldDropdown = drawn({
  width: 28,
  height: 26,
  path: 'M2 0h24a2 2 0 0 1 2 2v6a2 2 0 0 1-2 2H2a2 2 0 0 1-2-2V2a2 2 0 0 1 2-2zm0 2v6h24V2zm16 1.5h6l-3 3.5zM0 13h28v2.5H0zm0 5.2h28v2.5H0zm0 5.2h28V26H0z',
});
export const IconFieldText = drawn({
  width: 34,
  height: 37,
  path: 'M3 0h28a3 3 0 0 1 3 3v31a3 3 0 0 1-3 3H3a3 3 0 0 1-3-3V3a3 3 0 0 1 3-3zm0 3v31h28V3zm5 6h18v4h-7v16h-4V13H8z',
});
export const IconFieldReminder = drawn({
  width: 27,
  height: 34,
  path: 'M13.5 0A2.5 2.5 0 0 1 16 2.5v1A10 10 0 0 1 23.5 13v9l3.5 4v2H0v-2l3.5-4v-9A10 10 0 0 1 11 3.5v-1A2.5 2.5 0 0 1 13.5 0zM9 30h9a4.5 4 0 0 1-9 0z',
});
export const IconFieldNumber = drawn({
  width: 37,
  height: 37,
  path: 'M0 0h37v37H0zm2.5 2.5v32h32v-32zM6 6h25v25H6zm2.5 2.5v20h20v-20zM15 14l4-3h2.5v15H18V15l-3 2z',
});
export const IconFieldUrl = drawn({
  width: 36,
  height: 33,
  path: 'M2 0h32a2 2 0 0 1 2 2v29a2 2 0 0 1-2 2H2a2 2 0 0 1-2-2V2a2 2 0 0 1 2-2zm.5 8v22.5h31V8zM5 14h2l1.2 5 1.5-5h1.6l1.5 5 1.2-5h2l-2.2 8h-2l-1.3-4-1.3 4h-2zm18.5-1a5.5 5.5 0 1 1 0 11 5.5 5.5 0 0 1 0-11zm0 2.5a3 3 0 1 0 0 6 3 3 0 0 0 0-6zm4.5 7 3.5 3.5-1.7 1.7-3.5-3.5z',
});
export const IconFieldPhone = drawn({
  width: 28,
  height: 28,
  path: 'M6 0l5 7-3 4c2 4 5 7 9 9l4-3 7 5c-1 4-3 6-6 6C10 28 0 18 0 6c0-3 2-5 6-6z',
});
export const IconFieldEmail = drawn({
  width: 36,
  height: 24,
  path: 'M5 0h31l-5 24H0zm4.5 3 8.5 8 12-8zM7 5.5 4 21h24.5l3.3-15.8L18 14.5z',
});
export const IconFieldLocation = drawn({
  width: 30,
  height: 29,
  path: 'M15 0a8 8 0 0 1 8 8c0 5-8 14-8 14S7 13 7 8a8 8 0 0 1 8-8zm0 5a3 3 0 1 0 0 6 3 3 0 0 0 0-6zM6 17.5l1.5 2.3C4.7 20.7 3 21.9 3 23c0 1.8 5 3.5 12 3.5S27 24.8 27 23c0-1.1-1.7-2.3-4.5-3.2l1.5-2.3c3.8 1.3 6 3.2 6 5.5 0 3.5-6.5 6-15 6S0 26.5 0 23c0-2.3 2.2-4.2 6-5.5z',
});
export const IconFieldCurrency = drawn({
  width: 43,
  height: 43,
  path: 'M1.8 15A21 21 0 0 1 37 7l4-4v13H28l5.5-5.5A17 17 0 0 0 5.5 16zm39.4 13A21 21 0 0 1 6 36l-4 4V27h13l-5.5 5.5A17 17 0 0 0 37.5 27zM20 10h3v2.6c2.9.4 4.8 2.1 5.2 4.7h-3.1c-.4-1.3-1.6-2-3.5-2-2.1 0-3.4.8-3.4 2.2 0 1.5 1.5 1.9 4.1 2.5 3.3.8 6.2 1.8 6.2 5.5 0 2.8-2.1 4.6-5.5 5V33h-3v-2.5c-3.1-.4-5.2-2.2-5.5-5h3.1c.4 1.6 1.8 2.4 3.9 2.4 2.4 0 3.8-.8 3.8-2.3 0-1.7-1.6-2.1-4.3-2.8-3.2-.7-6-1.6-6-5.1 0-2.7 2-4.6 5-5.1z',
});
export const IconFieldCheckbox = drawn({
  width: 28,
  height: 28,
  path: 'M14 0c3 0 5.8 1 8 2.6l-1.9 1.9A11.5 11.5 0 1 0 25 11.2l2.1-2.1A14 14 0 1 1 14 0zM8 11.5l5 5L26 3.5l2 2-15 15-7-7z',
});
