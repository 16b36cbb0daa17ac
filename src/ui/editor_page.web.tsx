import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { EditorPageProps } from './editor_page';
import { useController } from './use_controller';

/** A frame doesn't say that its page can't be had: it shows the server's error, or the browser's. */
const canBeHad = (url: string): Promise<boolean> =>
  fetch(url).then(
    ({ ok }) => ok,
    // Another address may keep its answer from the app. Then it only shows that there is one.
    () => fetch(url, { mode: 'no-cors' }).then(Boolean, () => false),
  );

export function EditorPage({
  url,
  title,
  provideController,
  onLoad,
  onMessage,
  onLost,
  onWriting,
}: EditorPageProps) {
  const frame = useRef<HTMLIFrameElement>(null);
  const hasLoaded = useRef(false);
  const [isThere, setThere] = useState(false);
  const lose = useEffectEvent(onLost);
  useEffect(() => {
    let isWanted = true;
    void canBeHad(url).then((isSo) => {
      if (!isWanted) return;
      if (isSo) setThere(true);
      else lose();
    });
    return () => {
      isWanted = false;
    };
  }, [url]);
  useController(provideController, {
    send: (message) => frame.current?.contentWindow?.postMessage(JSON.stringify(message), '*'),
  });
  const hear = useEffectEvent(({ source, data }: MessageEvent) => {
    // The frame is a stranger to this page, so the origin doesn't tell it from others.
    if (!source || source !== frame.current?.contentWindow) return;
    // The key that leads out of things does so from here, too.
    if (data?.key === 'Escape')
      frame.current.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }));
    else onMessage(data);
  });
  const lookAtFocus = useEffectEvent(() => {
    const { activeElement } = document;
    // The toolbar stays for a keyboard that has come to it from the text.
    onWriting(activeElement === frame.current || !!activeElement?.closest('[role=toolbar]'));
  });
  useEffect(() => {
    const listen = (event: MessageEvent) => hear(event);
    // On its way out of the frame the focus is nowhere for a moment.
    const look = () => setTimeout(lookAtFocus);
    window.addEventListener('message', listen);
    // No key that is pressed in a frame comes out of it, but the focus that it takes from the app does.
    window.addEventListener('blur', look);
    window.addEventListener('focus', look);
    window.addEventListener('focusin', look);
    return () => {
      window.removeEventListener('message', listen);
      window.removeEventListener('blur', look);
      window.removeEventListener('focus', look);
      window.removeEventListener('focusin', look);
    };
  }, []);
  if (!isThere) return null;
  return (
    <iframe
      ref={frame}
      src={url}
      title={title}
      // Nothing more: a script in somebody's text could read the session's tokens.
      sandbox="allow-scripts"
      onLoad={() => {
        if (hasLoaded.current) onLost();
        else onLoad();
        hasLoaded.current = true;
      }}
      style={{ flex: 1, minHeight: 0, width: '100%', border: 0 }}
    />
  );
}
