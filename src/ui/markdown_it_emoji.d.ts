declare module 'markdown-it-emoji' {
  import type { PluginSimple } from 'markdown-it';
  export const full: PluginSimple;
}

declare module 'markdown-it-emoji/lib/data/full.mjs' {
  const emojis: Record<string, string>;
  export default emojis;
}
