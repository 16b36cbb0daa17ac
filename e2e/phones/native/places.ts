import type { Box, Screen } from './layout';
import { measureText } from './text';
import type { Keyboard, View } from './views';

export interface Place {
  x: number;
  y: number;
  width: number;
  height: number;
}

interface Parts {
  screen: Screen;
  getBoxes: () => Map<number, Box>;
  getKeyboard: () => Keyboard;
  fire: (view: View, event: string, data?: object) => void;
  /** something has moved */
  change: () => void;
}

const isScroller = ({ view }: Box) => /ScrollView$/.test(view.name);
const isInScroller = ({ outer }: Box): boolean => !!outer && (isScroller(outer) || isInScroller(outer));
const isTapped = ({ name, props }: View) =>
  /TextInput/.test(name) || /^(button|link|tab|checkbox|switch)$/.test(props.role ?? props.accessibilityRole);

/** Where views stand on the screen, after what has been scrolled and what animations have moved. */
export function createPlaces({ screen, getBoxes, getKeyboard, fire, change }: Parts) {
  const offsets = new Map<number, { x: number; y: number }>();
  const getOffset = ({ view }: Box) => offsets.get(view.tag) ?? { x: 0, y: 0 };
  const getLowest = () => screen.height - Math.max(screen.insets.bottom, getKeyboard().getHeight());
  /** what a keyboard adds below the content, so that its end can be scrolled above it */
  const getExtra = ({ view, outer }: Box): number =>
    view.props.contentInset?.bottom ?? outer?.view.props.contentInsetBottom ?? 0;
  const findContent = ({ view }: Box) => getBoxes().get(view.children.at(-1)!.tag)!;

  function getShift(box: Box) {
    const steps: any[] = Array.isArray(box.view.props.transform) ? box.view.props.transform : [];
    const sum = (key: string) => steps.reduce((all, step) => all + (Number(step[key]) || 0), 0);
    const { x, y } = box.outer ? getOffset(box.outer) : { x: 0, y: 0 };
    return { x: sum('translateX') - x, y: sum('translateY') - y };
  }
  function find({ tag }: { tag: number }): Place {
    const own = getBoxes().get(tag);
    const place = { x: 0, y: 0, width: own?.width ?? 0, height: own?.height ?? 0 };
    for (let box = own; box; box = box.outer) {
      const shift = getShift(box);
      place.x += box.x + shift.x;
      place.y += box.y + shift.y;
    }
    return place;
  }
  /** Whether its middle can be tapped: it is on the screen, and neither a bar of the system nor the keyboard covers it. */
  function isFree(view: View): boolean {
    const { x, y, width, height } = find(view);
    const [across, down] = [x + width / 2, y + height / 2];
    const { top, left, right } = screen.insets;
    return across > left && across < screen.width - right && down > top && down < getLowest();
  }
  /** Whether all that scrolls around it shows its middle. */
  function isInView(view: View): boolean {
    const { y, height } = find(view);
    const down = y + height / 2;
    for (let box = getBoxes().get(view.tag)?.outer; box; box = box.outer) {
      const outer = find(box.view);
      if (isScroller(box) && (down < outer.y || down > outer.y + outer.height)) return false;
    }
    return isFree(view);
  }
  function scroll(scroller: Box, to: { x: number; y: number }, isByHand = false) {
    const { width, height } = findContent(scroller);
    const limit = (value: number, most: number) => Math.max(0, Math.min(value, most));
    const contentOffset = {
      x: limit(to.x, width - scroller.width),
      y: limit(to.y, height + getExtra(scroller) - scroller.height),
    };
    const before = getOffset(scroller);
    if (contentOffset.x === before.x && contentOffset.y === before.y) return;
    const tell = (event: string) =>
      fire(scroller.view, event, {
        contentOffset: getOffset(scroller),
        contentSize: { width, height },
        layoutMeasurement: { width: scroller.width, height: scroller.height },
      });
    if (isByHand) tell('topScrollBeginDrag');
    offsets.set(scroller.view.tag, contentOffset);
    change();
    tell('topScroll');
    if (isByHand) tell('topScrollEndDrag');
  }

  const toList = ({ x, y, width, height }: Place) => [x, y, width, height];
  return {
    find,
    isFree,
    isInView,
    /** What stands on the screen, and yet can't be read or tapped. */
    findCramped: (views: readonly View[]) =>
      views.flatMap((view) => {
        const box = getBoxes().get(view.tag);
        if (!box || view.props.opacity === 0) return [];
        const name = view.props.accessibilityLabel ?? view.children[0]?.props.text ?? view.name;
        if (view.name === 'RCTText' && measureText(view, box.width + 1).height > box.height + 2)
          return [`There is no room for the text "${name}"`];
        const isStuck = isTapped(view) && !isInScroller(box) && !isFree(view);
        return isStuck ? [`Nobody can tap "${name}"`] : [];
      }),
    /** As a user would, to reach it. */
    bringIntoView(view: View) {
      for (let box = getBoxes().get(view.tag)?.outer; box; box = box.outer) {
        if (!isScroller(box)) continue;
        const [inner, outer] = [find(view), find(box.view)];
        const { x, y } = getOffset(box);
        const isBeside = inner.x < outer.x || inner.x + inner.width > outer.x + outer.width;
        const lowest = Math.min(outer.y + outer.height, getLowest());
        const isBelow = inner.y < outer.y || inner.y + inner.height > lowest;
        if (isBeside || isBelow)
          scroll(
            box,
            {
              x: isBeside ? x + inner.x - outer.x : x,
              y: isBelow ? y + inner.y - (outer.y + lowest - inner.height) / 2 : y,
            },
            true,
          );
      }
    },
    command(view: View, name: string, [x, y]: number[]) {
      const box = getBoxes().get(view.tag);
      if (box && name === 'scrollTo') scroll(box, { x: x!, y: y! });
    },
    /** What the app asks of its views' places. */
    dom: {
      linkRootNode() {},
      setNativeProps(view: View, props: object) {
        Object.assign(view.props, props);
        change();
      },
      getBoundingClientRect: (view: View) => toList(find(view)),
      measure(view: View, answer: Function) {
        const { x, y, width, height } = find(view);
        const box = getBoxes().get(view.tag);
        answer(box?.x, box?.y, width, height, x, y);
      },
      measureInWindow: (view: View, answer: Function) => answer(...toList(find(view))),
      measureLayout(view: View, other: View, _failed: Function, answer: Function) {
        const [{ x, y, width, height }, outer] = [find(view), find(other)];
        answer(x - outer.x, y - outer.y, width, height);
      },
      getScrollPosition: ({ tag }: View) => [offsets.get(tag)?.x ?? 0, offsets.get(tag)?.y ?? 0],
      getScrollSize: ({ tag }: View) => toList(findContent(getBoxes().get(tag)!)).slice(2),
      getInnerSize: (view: View) => toList(find(view)).slice(2),
      /** "Contains it", or "is elsewhere". */
      compareDocumentPosition(view: View, other: View) {
        let box = getBoxes().get(other.tag);
        while (box && box.view.tag !== view.tag) box = box.outer;
        return box ? 16 : 1;
      },
      isConnected: ({ tag }: View) => getBoxes().has(tag),
    },
  };
}

export type Places = ReturnType<typeof createPlaces>;
