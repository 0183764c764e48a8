import type { Owner } from '#core/components/lifetime';
import { pressByKey } from '#kit/document/gestures/pressByKey';
import { listen } from '#kit/document/listen';
import { pictureAddress } from '#kit/files/pictureAddress';
import { createSlideRow } from '../shared/slideRow';
import type { Zoom } from './zoom';

const slider = '[fancy-box="true"]';
const thumbnail = `${slider} img[data-view-image]`;

/**
 * Makes rows of slides from the elements that the template marks for this. The settings of the first one apply to
 * all.
 */
export function createSliders(area: HTMLElement): void {
  const sliders = area.querySelectorAll<HTMLElement>(slider);
  const read = (name: string) => sliders[0]?.getAttribute(`[${name}]`);
  const settings = {
    width: read('img-slideWidth') ?? 120,
    height: read('img-slideHeight') ?? 34,
    least: read('min-imgslides') ?? 3,
    most: read('max-imgslides') ?? 5,
  };
  for (const slides of sliders) createSlideRow(slides, settings);
  for (const picture of area.querySelectorAll<HTMLElement>(thumbnail)) {
    picture.role = 'button';
    picture.tabIndex = 0;
  }
}

/** A click on a thumbnail shows its picture as the one that can be enlarged, and does nothing else. */
export function followThumbnails(view: Pick<Owner, 'own'>, root: HTMLElement, zoom: Zoom): void {
  listen(view, root, 'click', `${slider} img`, (event) => {
    event.stopImmediatePropagation();
    const { viewImage, largeImage } = event.currentTarget.dataset;
    const { picture } = zoom;
    if (!picture || !viewImage || !largeImage) return;
    picture.src = pictureAddress(viewImage);
    picture.dataset.zoomImage = largeImage;
  });
  pressByKey(view, root, thumbnail);
}
