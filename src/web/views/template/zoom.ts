import type { Owner } from '#core/components/lifetime';
import { element } from '#kit/document/element';
import { float } from '#kit/document/elements/floating';
import { listen } from '#kit/document/listen';
import { pictureAddress } from '#kit/files/pictureAddress';
import { placeBeside } from '#kit/responsive/placing';
import './zoom.css';

/** Matches a picture that names a larger one of itself. */
const zoomable = 'img[zoom="true"][data-zoom-image]:not([data-zoom-image=""])';

/** A picture may ask for a larger window than its own size. Its attributes may contain quotes. */
function wantedSize(picture: Element, side: 'width' | 'height', drawn: number): number {
  const wanted = Number.parseInt(picture.getAttribute(side)?.replace(/['"]/g, '') ?? '', 10);
  return Math.max(wanted || 0, drawn);
}

const share = (point: number, start: number, length: number): string =>
  `${Math.min(Math.max((point - start) / length, 0), 1) * 100}%`;

/** Shows a part of a larger picture in a window beside the picture under the pointer. */
export class Zoom {
  private window?: HTMLImageElement;
  private remove = () => {};

  constructor(
    view: Pick<Owner, 'own'>,
    private readonly root: HTMLElement,
  ) {
    listen(view, root, 'pointerenter', zoomable, ({ currentTarget }) => this.open(currentTarget));
    listen(view, root, 'pointermove', zoomable, (event) => this.follow(event));
    listen(view, root, 'pointerleave', zoomable, () => this.close());
    view.own(() => this.close());
  }

  /** Returns the picture that thumbnails change. */
  get picture(): HTMLImageElement | undefined {
    return [...this.root.querySelectorAll<HTMLImageElement>(zoomable)].at(-1);
  }

  /** A picture that leaves the page raises no event, so the view calls this before it draws. */
  close(): void {
    this.remove();
    this.window = undefined;
  }

  private open(picture: HTMLElement): void {
    this.close();
    const { width, height } = picture.getBoundingClientRect();
    this.window = element('img', {
      class: 'web-zoom',
      src: pictureAddress(picture.dataset.zoomImage),
      alt: '',
    });
    this.window.style.width = `${wantedSize(picture, 'width', width)}px`;
    this.window.style.height = `${wantedSize(picture, 'height', height)}px`;
    this.remove = float(this.window, picture);
    placeBeside(picture, this.window, 'right-start', 8);
  }

  private follow({ currentTarget, clientX = 0, clientY = 0 }: JQuery.TriggeredEvent): void {
    if (!this.window) return;
    const { left, top, width, height } = currentTarget.getBoundingClientRect();
    const position = [share(clientX, left, width), share(clientY, top, height)];
    this.window.style.objectPosition = position.join(' ');
  }
}
