import { isChrome, isFireFox, isOpera } from '#core/values/browser';

const says = (pattern: RegExp) => () => pattern.test(navigator.userAgent);

const marks: Record<string, () => boolean> = {
  android: says(/Android/),
  ios: says(/iPhone|iPad|iPod/),
  windows: says(/Windows/),
  mac: says(/Macintosh/),
  linux: says(/Linux(?!.*Android)/),
  webkit: says(/AppleWebKit/),
  gecko: says(/Gecko\//),
  chrome: isChrome,
  edge: says(/Edg\//),
  firefox: isFireFox,
  opera: isOpera,
  safari: says(/Version\/(?!.*Chrome).*Safari\//),
  standalone: () => matchMedia('(display-mode: standalone)').matches,
};

/** Returns classes for the platform, the engine and the browser, which the style sheets use. */
export const browserClasses = (): string[] => Object.keys(marks).filter((name) => marks[name]?.());
