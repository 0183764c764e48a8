import { vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { type Control, type Controls, typed, within } from '../../../forms/fields/control';

/** Taps the track at this share of its length. */
async function tapTrack(cell: HTMLElement, share: number): Promise<void> {
  const track = within(cell, '.noUi-base');
  const position = { x: track.offsetWidth * share, y: track.offsetHeight / 2 };
  await userEvent.click(track, { position, force: true });
}

const slider: Control = {
  shown: (cell) =>
    [...cell.querySelectorAll('.noUi-tooltip')]
      .filter((label) => label.checkVisibility())
      .map((label) => label.textContent)
      .join(', '),
  async enter(cell, entry) {
    const thumb = await vi.waitFor(() => within(cell, '[role="slider"]'));
    const [min, max] = [Number(thumb.ariaValueMin), Number(thumb.ariaValueMax)];
    await tapTrack(cell, (Number(entry) - min) / (max - min));
  },
  async attemptInput(cell) {
    await tapTrack(cell, 0.9);
    within(cell, '[role="slider"]').focus();
    await userEvent.keyboard('{ArrowRight}');
  },
};

export const controls: Controls = {
  'wux-amountfield': typed,
  'wux-ratefield': typed,
  'wux-datefield': typed,
  'wux-spinnerfield': typed,
  'wux-sliderfield': slider,
};
