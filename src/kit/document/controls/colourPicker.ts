import Coloris from '@melloware/coloris';
import { elementWithId } from '../markup/controls';
import '@melloware/coloris/dist/coloris.css';
import { Lifetime, type Owner } from '#core/components/lifetime';
import { VRB } from '#core/texts/resourceBundle';
import { takeBackKeyFirst, tellOpening } from '#device/lifeCycle/backKey';
import { float, floatingHost } from '../elements/floating';
import { takeKey } from '../gestures/takeKey';
import { listen } from '../listen';
import { cleanMarkup } from '../markup/cleanMarkup';
import './colourPicker.css';

const inputClass = 'vq-colour-input';

let sharedPicker: HTMLElement | undefined;

/** The library finds the parts of its new picker by their ids, which a text from outside may have taken before. */
function initWithOwnIds(): HTMLElement {
  const texts = [...document.querySelectorAll('[id^="clr-"]')].map((element) => ({
    element,
    id: element.id,
  }));
  for (const { element } of texts) element.removeAttribute('id');
  Coloris.init();
  const picker = elementWithId('clr-picker') as HTMLElement;
  for (const { element, id } of texts) element.id = id;
  return picker;
}

/** The library has one picker for all inputs. It is on the page only while it is open. */
function createPicker(): HTMLElement {
  const picker = initWithOwnIds();
  Coloris({
    el: `.${inputClass}:read-write`,
    wrap: false,
    alpha: false,
    focusInput: false,
    margin: 4,
    closeButton: true,
    closeLabel: cleanMarkup(VRB.getFWBundleValue('LBL_CLOSE') || 'Close'),
  });
  // A tap on it would otherwise move the focus to the window around it.
  picker.tabIndex = -1;
  return picker;
}

/** Listens before the library and the window do, so that the listener can keep an event from them. */
function listenFirst<T extends 'click' | 'keydown'>(
  owner: Owner,
  type: T,
  listener: (event: DocumentEventMap[T]) => void,
): void {
  document.addEventListener(type, listener, true);
  owner.own(() => document.removeEventListener(type, listener, true));
}

/** Lasts for one opening of the picker. The library opens it when the tap reaches the input. */
function follow(input: HTMLInputElement, onPick: (colour: string) => void): Lifetime {
  sharedPicker ??= createPicker();
  const picker = sharedPicker;
  const opening = new Lifetime();
  // Everything outside an open window is inert, so the picker has to be inside. The empty list
  // binds no further inputs.
  Coloris({ el: [], wrap: false, parent: input.closest<HTMLElement>('.modal') ?? document.body });
  opening.own(() => picker.remove());
  // A dialog cuts off a larger picker, unless that floats.
  if (floatingHost(input).matches('dialog, [popover]')) {
    opening.own(() => {
      picker.popover = null;
    });
    opening.own(float(picker, input));
  }

  const opener = document.activeElement as HTMLElement | null;
  let isPicked = false;
  listen(opening, input, 'close', () => {
    const hadFocus = picker.contains(document.activeElement);
    opening.end();
    if (isPicked) onPick(input.value);
    if (hadFocus) opener?.focus({ preventScroll: true });
  });
  listen(opening, input, 'input', ({ originalEvent }) => {
    // The library's own events are plain ones. A user who types no longer needs the picker.
    isPicked = !(originalEvent instanceof InputEvent);
    if (!isPicked) Coloris.close();
  });
  listen(opening, document, 'focusin', ({ target }) => {
    if (target !== input && !picker.contains(target)) Coloris.close();
  });
  // The library's own button would write black into an empty input.
  listenFirst(opening, 'click', (event) => {
    if ((event.target as Element).id !== 'clr-close') return;
    event.stopPropagation();
    Coloris.close();
  });
  listenFirst(opening, 'keydown', (event) => {
    if (event.key !== 'Escape') return;
    takeKey(event);
    Coloris.close(true);
  });
  const takeBackKey = () => {
    Coloris.close(true);
    return true;
  };
  opening.own(takeBackKeyFirst(takeBackKey));
  tellOpening();
  return opening;
}

/**
 * Opens a colour picker at a click on the input, unless that is read-only. The input shows each
 * colour that the user tries, and the callback gets the last one when the picker closes.
 */
export function addColourPicker(
  owner: Owner,
  input: HTMLInputElement,
  onPick: (colour: string) => void,
): void {
  let opening: Lifetime | undefined;
  input.classList.add(inputClass);
  listen(owner, input, 'click', () => {
    if (input.readOnly || opening?.hasEnded === false) return;
    opening = follow(input, onPick);
  });
  owner.own(() => {
    if (opening?.hasEnded !== false) return;
    opening.end();
    Coloris.close();
  });
}
