/*
 * Gathers what a drawing needs from its element: the size, the theme's colours from CSS custom
 * properties, and a way to measure text in the element's font. Styles are read at each call, so a
 * redraw picks up a changed theme.
 */
import { readColour } from '../options/colours';
import { fontSize, type Surface } from '../options/surface';
import { textWidth } from './library';

/** Reads the colours that the app's theme gives an element. */
export function surfaceOf(element: HTMLElement, width: number, height: number): Surface {
  const style = getComputedStyle(element);
  const token = (name: string) => {
    const value = style.getPropertyValue(`--${name}`);
    // A value for which `readColour` returns nothing is passed on as it stands, and a missing one
    // becomes gray.
    return readColour(value) ?? (value || 'gray');
  };
  const fontFamily = style.fontFamily || 'sans-serif';
  return {
    width,
    height,
    theme: {
      ink: token('ink'),
      faint: token('faint'),
      line: token('line'),
      ground: token('surface'),
      palette: [token('accent'), ...['signal', 'done', 'danger', 'faint', 'warning'].map(token)],
      fontFamily,
    },
    measure: (text, { size = fontSize, isBold } = {}) =>
      textWidth(text, `${isBold ? 'bold ' : ''}${size}px ${fontFamily}`),
  };
}
