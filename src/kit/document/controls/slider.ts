import { create } from 'nouislider';
import 'nouislider/dist/nouislider.css';
import type { Owner } from '#core/components/lifetime';
import { isFunction } from '#core/values/kinds';
import './slider.css';

export interface SliderSettings {
  min: number;
  max: number;
  step?: number;
  /** An arrow key moves a thumb so many steps. */
  stepsByKey?: number;
  /** A thumb moves only where the user drags it, and not to a tap on the track. */
  ignoresTaps?: boolean;
  /** A thumb glides to where it is put. Until it is there, the library ignores other taps. */
  glides?: boolean;
  isVertical?: boolean;
  /** Each thumb shows its value, or the text that the function makes of it. */
  showsLabels: boolean | ((position: number) => string);
  /** The user can move a thumb beyond another one. */
  thumbsPass?: boolean;
  /** Holds one number for each thumb. */
  positions: number[];
  /** Attributes for each thumb, so that a screen reader can name it. */
  thumbAttributes: Record<string, string>;
  /** Runs at each move by the user, and never for a move by code. */
  onSlide(positions: number[]): void;
  /** Runs when the user releases a thumb. */
  onEnd(positions: number[]): void;
}

export interface SliderControl {
  /** Thumbs outside the new range move to its nearer end. */
  setRange(min: number, max: number): void;
  /** A thumb without a number stays. */
  setPositions(positions: number[]): void;
  setEnabled(isEnabled: boolean): void;
}

/** The library's steps may leave floating-point noise. */
const format = { to: (position: number) => Number(position.toFixed(7)), from: Number };

const rangeOf = (min: number, max: number) => ({ min, max: Math.max(min, max) });

/** Draws a slider into a box until the owner ends. It measures nothing: its parts follow the box's size. */
export function addSlider(owner: Owner, box: HTMLElement, settings: SliderSettings): SliderControl {
  const { min, max, step = 1, isVertical, positions, showsLabels } = settings;
  const { stepsByKey = 1, ignoresTaps, glides = false } = settings;
  const isMirrored = document.dir === 'rtl';
  const track = document.createElement('div');
  track.className = 'vq-slider';
  box.append(track);
  const slider = create(track, {
    range: rangeOf(min, max),
    step,
    keyboardMultiplier: stepsByKey,
    start: positions,
    connect: positions.length > 1 ? true : 'lower',
    orientation: isVertical ? 'vertical' : 'horizontal',
    // An upright slider rises from below.
    direction: isVertical || isMirrored ? 'rtl' : 'ltr',
    behaviour: `${ignoresTaps ? 'none' : 'snap'}${settings.thumbsPass ? '-unconstrained' : ''}`,
    animate: glides,
    format,
    tooltips: isFunction(showsLabels) ? { to: showsLabels } : showsLabels,
    handleAttributes: positions.map(() => settings.thumbAttributes),
  });
  // The library sets this class by the track's computed style, which is missing while a form is
  // drawn off the page.
  track.classList.toggle('noUi-txt-dir-rtl', isMirrored);
  slider.on('slide', (values) => settings.onSlide(values.map(Number)));
  slider.on('end', (values) => settings.onEnd(values.map(Number)));
  owner.own(() => {
    slider.destroy();
    track.remove();
  });
  return {
    setRange: (least, most) => slider.updateOptions({ range: rangeOf(least, most) }, false),
    setPositions: (values) => slider.set(values, false),
    setEnabled: (isEnabled) => (isEnabled ? slider.enable() : slider.disable()),
  };
}
