import { textWidth } from '#core/numbers/textWidth';

declare global {
  interface String {
    /** Returns the width of the text on the page, in pixels. */
    visualLength(): number;
  }
}

Object.defineProperty(String.prototype, 'visualLength', {
  configurable: true,
  writable: true,
  value(this: string) {
    return textWidth(String(this));
  },
});
