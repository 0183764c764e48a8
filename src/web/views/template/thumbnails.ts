import type { Owner } from '#core/components/lifetime';
import { pictureAddress } from '#kit/document/files/pictureAddress';
import { listen } from '#kit/document/listen';
import { pressByKey } from '../shared/pressByKey';
import { createSlideRow } from '../shared/slideRow';
import type { Zoom } from './zoom';

const slider = '[fancy-box="true"]';
const thumbnail = `${slider} img[data-view-image]`;

/** Makes rows of slides of the elements that the template marks so. The first one's settings serve for all. */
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

/** A click on a small picture shows it in place of the one that can be enlarged, and means nothing else. */
export function followThumbnails(view: Pick<Owner, 'own'>, place: HTMLElement, zoom: Zoom): void {
  listen(view, place, 'click', `${slider} img`, (event) => {
    event.stopImmediatePropagation();
    const { viewImage, largeImage } = event.currentTarget.dataset;
    const { picture } = zoom;
    if (!picture || !viewImage || !largeImage) return;
    picture.src = pictureAddress(viewImage);
    picture.dataset.zoomImage = largeImage;
  });
  pressByKey(view, place, thumbnail);
}
