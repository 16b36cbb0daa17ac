import { loadYoga, type MeasureFunction, type Node } from 'yoga-layout/load';
import { measureText } from './text';
import type { View } from './views';

type Yoga = Awaited<ReturnType<typeof loadYoga>>;

/** In the units of the app's styles. */
export interface Screen {
  width: number;
  height: number;
  scale: number;
  /** what the system covers */
  insets: { top: number; bottom: number; left: number; right: number };
}

/** Where a view stands within the one around it. */
export interface Box {
  view: View;
  outer?: Box;
  x: number;
  y: number;
  width: number;
  height: number;
}

const LENGTHS = `
  flex flexGrow flexShrink flexBasis width height minWidth minHeight maxWidth maxHeight aspectRatio
`.match(/\w+/g)!;

/** What is chosen by name: the setter, and how the names of its values begin. */
const CHOICES = {
  alignItems: ['setAlignItems', 'ALIGN'],
  alignSelf: ['setAlignSelf', 'ALIGN'],
  alignContent: ['setAlignContent', 'ALIGN'],
  justifyContent: ['setJustifyContent', 'JUSTIFY'],
  flexDirection: ['setFlexDirection', 'FLEX_DIRECTION'],
  flexWrap: ['setFlexWrap', 'WRAP'],
  position: ['setPositionType', 'POSITION_TYPE'],
  display: ['setDisplay', 'DISPLAY'],
  overflow: ['setOverflow', 'OVERFLOW'],
} as const;

const SIDES = ['left', 'top', 'right', 'bottom'] as const;

const capitalize = (name: string) => name.charAt(0).toUpperCase() + name.slice(1);
const isText = ({ name }: View) => name === 'RCTText' || /TextInput/.test(name);

type Setter = (node: Node, value: any) => void;

/** By the names of the app's styles. */
function createSetters(yoga: Yoga): Map<string, Setter> {
  const setters = new Map<string, Setter>();
  const get = (name: string) => yoga[name as keyof Yoga];
  const add = (key: string, setter: string, ...before: unknown[]) =>
    setters.set(key, (node, value) => (node as any)[setter](...before, value));
  for (const key of LENGTHS) add(key, `set${capitalize(key)}`);
  for (const [key, [setter, kind]] of Object.entries(CHOICES))
    setters.set(key, (node, value: string) => {
      const name = value.replace('nowrap', 'no-wrap').replaceAll('-', '_').toUpperCase();
      (node as any)[setter](get(`${kind}_${name}`));
    });
  for (const side of [...SIDES, 'all', 'horizontal', 'vertical', 'start', 'end']) {
    const edge = get(`EDGE_${side.toUpperCase()}`);
    const which = side === 'all' ? '' : capitalize(side);
    add(`margin${which}`, 'setMargin', edge);
    add(`padding${which}`, 'setPadding', edge);
    add(`border${which}Width`, 'setBorder', edge);
  }
  add('inset', 'setPosition', yoga.EDGE_ALL);
  for (const side of SIDES) add(side, 'setPosition', get(`EDGE_${side.toUpperCase()}`));
  for (const [key, gutter] of Object.entries({ gap: 'ALL', rowGap: 'ROW', columnGap: 'COLUMN' }))
    add(key, 'setGap', get(`GUTTER_${gutter}`));
  return setters;
}

/** Lays views out as phones do, by the same engine. Only texts are measured roughly: there are no fonts here. */
export async function createLayout({ width, height, scale, insets }: Screen) {
  const yoga = await loadYoga();
  const setters = createSetters(yoga);
  const config = yoga.Config.create();
  config.setErrata(yoga.ERRATA_ALL); // as React Native does
  config.setPointScaleFactor(scale);

  function applyStyle(node: Node, { name, props }: View) {
    for (const key in props)
      if (props[key] != null && !(props[key] === 'auto' && /^m(in|ax)/.test(key)))
        setters.get(key)?.(node, props[key]);
    // The system adds what it covers itself.
    if (name === 'RNCSafeAreaView')
      for (const side of SIDES) {
        const key = `padding${capitalize(side)}`;
        const covered = props.edges?.[side] === 'off' ? 0 : insets[side];
        setters.get(key)!(node, (props[key] ?? props.padding ?? 0) + covered);
      }
    if (name === 'RNDateTimePicker') node.setMinHeight(300);
  }

  return function layOut(views: readonly View[]): Map<number, Box> {
    const boxes = new Map<number, Box>();
    const build = (view: View): Node => {
      const node = yoga.Node.create(config);
      applyStyle(node, view);
      if (isText(view)) {
        const limit = (most: number, mode: number) =>
          mode === yoga.MEASURE_MODE_UNDEFINED ? Infinity : most;
        const measure: MeasureFunction = (width, widthMode, height, heightMode) => {
          const room = measureText(view, limit(width, widthMode));
          return { width: room.width, height: Math.min(room.height, limit(height, heightMode)) };
        };
        node.setMeasureFunc(measure);
      } else if (!/^RNSVG/.test(view.name))
        view.children.forEach((child, index) => node.insertChild(build(child), index));
      return node;
    };
    const read = (node: Node, view: View, outer?: Box) => {
      const { left, top, width, height } = node.getComputedLayout();
      const box: Box = { view, outer, x: left, y: top, width, height };
      boxes.set(view.tag, box);
      for (let index = 0; index < node.getChildCount(); index++)
        read(node.getChild(index), view.children[index]!, box);
    };
    const root = yoga.Node.create(config);
    root.setWidth(width);
    root.setHeight(height);
    views.forEach((view, index) => root.insertChild(build(view), index));
    root.calculateLayout(width, height, yoga.DIRECTION_LTR);
    views.forEach((view, index) => read(root.getChild(index), view));
    root.freeRecursive();
    return boxes;
  };
}
