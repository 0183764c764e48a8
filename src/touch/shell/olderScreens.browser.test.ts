import { expect, it } from 'vitest';
import { $ } from '#kit/document/jquery';
import './olderScreens';

const addHidden = () => $('<p hidden>').appendTo($(document.body).empty());

it.each([
  ['at once', []],
  ['with an animation', [10]],
])(
  'an element that shows %s tells before and after, with the callback between',
  async (_, speed) => {
    const steps: string[] = [];
    const element = addHidden().hide().removeAttr('hidden');
    const note = (step: string) => steps.push(`${step}: ${element.is(':visible')}`);
    element.on('beforeShow afterShow', ({ type }) => note(type));
    await new Promise<void>((resolve) => {
      element.on('afterShow', () => resolve());
      const callback = function (this: HTMLElement) {
        note(this === element[0] ? 'callback' : 'wrong scope');
      };
      Reflect.apply(
        element.show,
        element,
        speed.length ? [...speed, callback] : [undefined, callback],
      );
    });
    expect(steps).toEqual(['beforeShow: false', 'callback: true', 'afterShow: true']);
  },
);

it('each element of a selection tells for itself', () => {
  const shown: string[] = [];
  const elements = $('<i id="a"></i><i id="b"></i>').appendTo(document.body).hide();
  elements.on('beforeShow afterShow', ({ type, target }) => shown.push(`${type} ${target.id}`));
  elements.show();
  expect(shown).toEqual(['beforeShow a', 'afterShow a', 'beforeShow b', 'afterShow b']);
});

it.each([
  ['{0} of { 1 }, {0}', ['a', 'b'], 'a of b, a'],
  ['{0} and {1}', ['a'], 'a and {1}'],
  ['{0}{1}', ['', '$&'], '$&'],
])('the text %s is filled with %j', (text, values, filled) => {
  expect(String.format(text, ...values)).toBe(filled);
});

it('an element is measured as it stands, and keeps its listeners', () => {
  const element = addHidden().removeAttr('hidden').css({ font: '20px monospace', width: 300 });
  const child = $('<b>wide</b>').css('font-size', '30px').appendTo(element);
  let taps = 0;
  child.on('click', () => {
    taps += 1;
  });
  const { width } = child[0]?.getBoundingClientRect() ?? expect.fail('No child');
  expect(element.textWidth()).toBeCloseTo(width, 0);
  element.children().trigger('click');
  expect(taps).toBe(1);
});

it('screens that were written for a desk find their classes', () => {
  const { extend, util } = vq as unknown as {
    extend: typeof Class;
    util: { Observable: object; stringnumber: object };
  };
  const Screen = extend(util.Observable, { name: () => 'screen' });
  const screen = new Screen();
  let heard: unknown;
  screen.on('opened', (value: unknown) => {
    heard = value;
  });
  screen.raiseEvent('opened', screen.name());
  expect(heard).toBe('screen');
});
