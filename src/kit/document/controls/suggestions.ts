import autocomplete, { type AutocompleteResult, PreventSubmit } from 'autocompleter';
import type { Owner } from '#core/components/lifetime';
import { takeBackKeyFirst } from '#device/lifeCycle/backKey';
import { float } from '../elements/floating';
import { dropSecondTap } from '../gestures/dropSecondTap';
import { listen } from '../listen';
import './suggestions.css';

interface SuggestionOptions {
  /** Typing opens the list once the text has this many characters. */
  minLength: number;
  /** The list updates this many milliseconds after the last key. */
  delay?: number;
  listId?: string;
  find(term: string): string[];
  choose(label: string): void;
}

export interface Suggestions {
  /** Gives the input the focus, and shows the suggestions for its text. */
  open(): void;
  isOpen(): boolean;
}

/** The list keeps this many pixels away from the input and from the edge of the screen. */
const gap = 4;

/** Puts the list below the input, or above it if it does not fit and has more room there. */
function place(input: HTMLInputElement, list: HTMLElement): void {
  const { top, bottom, left } = input.getBoundingClientRect();
  // The visual viewport ends where the keyboard begins.
  const { offsetTop = 0, height = innerHeight } = visualViewport ?? {};
  const [above, below] = [top - offsetTop - 2 * gap, offsetTop + height - bottom - 2 * gap];
  Object.assign(list.style, { position: 'fixed', left: `${left}px`, maxHeight: '' });
  const isAbove = list.offsetHeight > below && above > below;
  list.style.maxHeight = `${Math.min(list.offsetHeight, isAbove ? above : below)}px`;
  list.style.top = `${isAbove ? top - gap - list.offsetHeight : bottom + gap}px`;
}

function createList(input: HTMLInputElement, options: SuggestionOptions): AutocompleteResult {
  const container = document.createElement('div');
  if (options.listId) container.id = options.listId;
  let hide = () => {};
  const list = autocomplete({
    input,
    container,
    className: 'vq-suggestions',
    minLength: options.minLength,
    debounceWaitMs: options.delay,
    disableAutoSelect: true,
    preventSubmit: PreventSubmit.OnSelect,
    fetch: (term, show) => show(options.find(term).map((label) => ({ label }))),
    onSelect({ label = '' }) {
      dropSecondTap();
      options.choose(label);
    },
    customize() {
      // The library removes the list when it closes, and adds it to the end of the page when it opens again.
      hide();
      hide = float(container, input);
      place(input, container);
    },
  });
  const destroy = () => {
    list.destroy();
    hide();
  };
  return { ...list, destroy };
}

/**
 * Offers suggestions below a text input. The list listens to the whole page, so it exists only
 * while the input has the focus.
 */
export function addSuggestions(
  owner: Owner,
  input: HTMLInputElement,
  options: SuggestionOptions,
): Suggestions {
  let list: AutocompleteResult | undefined;
  const start = () => {
    if (!input.readOnly) list ??= createList(input, options);
  };
  const end = () => {
    list?.destroy();
    list = undefined;
  };
  const isOpen = () => input.ariaExpanded === 'true';
  const takeBackKey = () => {
    const wasOpen = isOpen();
    if (wasOpen) {
      end();
      // The input still has the focus, so typing has to open a list again.
      start();
    }
    return wasOpen;
  };
  listen(owner, input, 'focus', start);
  listen(owner, input, 'blur', end);
  owner.own(end);
  owner.own(takeBackKeyFirst(takeBackKey));
  return {
    open() {
      input.focus();
      start();
      list?.fetch();
    },
    isOpen,
  };
}
