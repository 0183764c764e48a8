import { userEvent } from 'vitest/browser';
import { type Control, type Controls, typed, within } from '../../../forms/fields/control';

/** The code of the currency is beside the number, even in an empty field. */
const amount: Control = {
  ...typed,
  shown(cell) {
    const number = typed.shown(cell);
    const code = cell.querySelector('.linkedCCy-SUF')?.textContent ?? '';
    return /\d$/.test(number) ? `${number} ${code}` : number;
  },
};

const slider: Control = {
  /** Without a value the thumb is at the start. */
  shown(cell) {
    const { ariaValueMin, ariaValueNow } = within(cell, '[role="slider"]');
    return Number(ariaValueNow) === Number(ariaValueMin) ? '' : String(Number(ariaValueNow));
  },
  async enter(cell, entry) {
    const { ariaValueMin, ariaValueMax } = within(cell, '[role="slider"]');
    const [min, max] = [Number(ariaValueMin), Number(ariaValueMax)];
    await tapTrack(cell, (Number(entry) - min) / (max - min));
  },
  async attemptInput(cell) {
    await tapTrack(cell, 0.9);
  },
};

/** Presses the track at this share of its length. */
async function tapTrack(cell: HTMLElement, share: number): Promise<void> {
  const track = within(cell, '.noUi-base');
  const position = { x: track.offsetWidth * share, y: track.offsetHeight / 2 };
  await userEvent.click(track, { position, force: true });
}

export const controls: Controls = {
  'wux-amountfield': amount,
  'wux-ratefield': typed,
  'wux-datefield': typed,
  'wux-spinnerfield': typed,
  'wux-sliderfield': slider,
  'wux-colorfield': typed,
};
