/** When every test begins: an ordinary Wednesday morning, whatever the machine's clock says. */
const START = Date.parse('2026-03-11T09:30:00Z');

export const clockShift = START - Date.now();

/** Moves the clock of the page or process in which it runs. Timers go on as they are. It is sent to pages as text. */
export function moveClock(shift: number): void {
  const RealDate = Date;
  const now = () => RealDate.now() + shift;
  function MovedDate(...args: unknown[]) {
    if (!new.target) return new RealDate(now()).toString();
    return Reflect.construct(RealDate, args.length ? args : [now()], new.target);
  }
  Object.assign(MovedDate, { now, parse: RealDate.parse, UTC: RealDate.UTC });
  MovedDate.prototype = RealDate.prototype;
  RealDate.prototype.constructor = MovedDate;
  globalThis.Date = MovedDate as unknown as DateConstructor;
}
