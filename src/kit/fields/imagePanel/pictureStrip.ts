import type { Owner } from '#core/components/lifetime';
import { plainText } from '#core/dialogs/plainText';
import { frameworkText } from '#core/texts/frameworkText';
import { everyTap } from '../../document/gestures/repeatedTap';
import '../../document/gestures/gestures';
import { element } from '../../document/element';
import { pressByKey } from '../../document/gestures/pressByKey';
import { listen } from '../../document/listen';
import { cleanMarkup } from '../../document/markup/cleanMarkup';
import { isRightToLeft } from '../../layouts/direction';
import './pictureStrip.css';

export interface Picture {
  /** Tells the form which picture was tapped. */
  key: string;
  address: string;
  /** Markup from outside. */
  caption: string;
}

/** Each picture works as a button, so one without a caption needs a name, too. */
function createEntry({ key, address, caption }: Picture, index: number): HTMLElement {
  const image = element('img', {
    itemId: key,
    src: address,
    alt: plainText(caption) || `${frameworkText('LBL_PICTURE', 'Picture')} ${index + 1}`,
    label: true,
    role: 'button',
    tabindex: 0,
  });
  const text = element('span', { class: 'labelAlign' });
  text.innerHTML = cleanMarkup(caption);
  return element('li', { class: 'listAlign' }, image, ...(caption ? [text] : []));
}

const createControl = (step: 1 | -1, sign: string, label: string): HTMLElement =>
  element('a', { href: '#', 'data-step': step, 'aria-label': label }, sign);

/** Shows as many pictures side by side as there is room for. The first follows the last. */
export class PictureStrip {
  readonly element = element('div', { class: 'vq-pictures' });
  private readonly entries: HTMLElement[];
  private readonly pages: HTMLElement[];
  private index = 0;

  constructor(owner: Owner, pictures: Picture[]) {
    this.entries = pictures.map(createEntry);
    this.pages = pictures.map((_, index) =>
      element('a', { href: `#${index + 1}`, 'data-place': index }, String(index + 1)),
    );
    this.element.append(
      element('ul', {}, ...this.entries),
      createControl(-1, '‹', frameworkText('LBL_PREVIOUS', 'Previous')),
      createControl(1, '›', frameworkText('LBL_NEXT', 'Next')),
      element('p', {}, ...this.pages),
    );
    pressByKey(owner, this.element, 'img');
    listen(owner, this.element, 'focusin', 'img', ({ currentTarget }) =>
      this.reveal(currentTarget),
    );
    // A swipe over one picture is meant for what lies around it, such as the next widget.
    if (pictures.length < 2) {
      this.element.classList.add('vq-pictures--single');
      return;
    }
    listen(
      owner,
      this.element,
      'click',
      'a',
      everyTap((event) => {
        event.preventDefault();
        const { step, place } = event.currentTarget.dataset;
        this.show(step ? this.index + Number(step) : Number(place));
      }),
    );
    listen(owner, this.element, 'swipeleft swiperight', (event) => {
      event.stopPropagation();
      this.show(this.index + ((event.type === 'swipeleft') === isRightToLeft() ? -1 : 1));
    });
  }

  /** Puts this picture first. */
  show(index: number): void {
    const { length } = this.entries;
    if (length === 0) return;
    this.index = (index + length) % length;
    for (const [index, entry] of this.entries.entries()) {
      entry.style.order = String((index - this.index + length) % length);
      this.pages[index]?.classList.toggle('active', index === this.index);
    }
  }

  /** A picture that the keyboard has reached out of sight comes first. The browser has scrolled the row instead. */
  private reveal(image: HTMLElement): void {
    const [list] = this.element.children as unknown as [HTMLElement];
    list.scrollLeft = 0;
    const row = list.getBoundingClientRect();
    const { left, right } = image.getBoundingClientRect();
    if (left >= row.left && right <= row.right) return;
    this.show(this.entries.findIndex((entry) => entry.contains(image)));
  }
}
