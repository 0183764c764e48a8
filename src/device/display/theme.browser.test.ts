import { expect, it } from 'vitest';
import { setThemeFromLocalStorage } from './theme';

const themes = () =>
  [...document.querySelectorAll('link[rel=stylesheet]')]
    .map((link) => link.getAttribute('href'))
    .filter((address) => address?.includes('css/style'));

it('the page ends with the style sheet of the stored theme only', () => {
  const fulfilment = ['css/style/fulfilment/jqtbs/fulfilment-jqtbs-ltr.css'];
  for (const [theme, expected] of [
    ['fulfilment', fulfilment],
    ['fulfilment', fulfilment],
    ['varnel', []],
    ['', []],
  ] as const) {
    localStorage.setItem('theme', theme);
    setThemeFromLocalStorage();
    expect(themes()).toEqual(expected);
  }
});
