import { expect, test } from 'vitest';
import { buttonSides } from './buttonSides';

const button = (buttonId: string, btnPosition?: string) => ({
  buttonId,
  btnPosition,
  text: buttonId,
  handler() {},
});

test('a button takes its own side, else that of its kind, and positive ones come first', () => {
  const { left, right } = buttonSides([
    [button('SAVE'), button('BACK', 'LEFT'), button('SEND', 'left')],
    [button('UNREAD')],
    [button('REJECT', 'RIGHT'), button('CLOSE')],
  ]);
  expect(left.map(({ buttonId }) => buttonId)).toEqual(['BACK', 'CLOSE']);
  expect(right.map(({ buttonId }) => buttonId)).toEqual(['SAVE', 'SEND', 'REJECT']);
  expect(buttonSides([])).toEqual({ left: [], right: [] });
});
