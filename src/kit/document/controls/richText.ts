import type { Owner } from '#core/components/lifetime';
import { everyTap } from '../gestures/repeatedTap';
import { listen } from '../listen';
import { withCleanNodes } from '../markup/cleaner';
import { holdRequests, releaseRequests } from '../markup/holdRequests';
import { keepCaret } from './keepCaret';
import './richText.css';

/** The editor in one area. It takes and returns only cleaned markup. */
export interface RichText {
  /** Runs one of the browser's editing commands on what is selected in the area. */
  run(command: string, argument?: string): void;
  /**
   * Returns the empty text for an area without visible content, and undefined until the cleaner has
   * loaded.
   */
  markup(): string | undefined;
  show(markup: string): void;
  /** Says whether there is an edit that has not been reported yet. */
  isEdited(): boolean;
  /** Reports an edit now, without waiting for the user to leave the area. */
  settle(): void;
}

export interface RichTextOptions {
  /** Each of its controls names a command in `data-edit`, followed by a blank and the argument. */
  toolbar?: HTMLElement | null;
  /** Runs when the user leaves the area after an edit. */
  onEdit?(markup: string): void;
}

/** Line breaks and empty paragraphs are not visible content. */
export const isBlankText = (holder: Element): boolean =>
  !holder.textContent?.trim() && !holder.querySelector('img, hr, table');

/** These go with Control or Command. */
const shortcuts: Record<string, string | undefined> = {
  b: 'bold',
  i: 'italic',
  u: 'underline',
  l: 'justifyleft',
  e: 'justifycenter',
  r: 'justifyright',
  j: 'justifyfull',
};

/** With these, the browser would put the caret at the start of the line. */
const listCommand = /^insert(un)?orderedlist$/i;

/**
 * The text loses its ids: one could exist on the page already, and a label could press a control of
 * the page.
 */
function withCleanHolder(markup: string, callback: (holder: HTMLElement) => void): void {
  withCleanNodes(markup, (nodes) => {
    for (const element of nodes.querySelectorAll('[id], [for]')) {
      for (const name of ['id', 'for']) element.removeAttribute(name);
    }
    holdRequests(nodes);
    const holder = document.createElement('div');
    holder.append(nodes);
    callback(holder);
  });
}

/** In a template, nothing loads. */
function markupOf(holder: Element): string {
  const text = document.createElement('template');
  text.innerHTML = holder.innerHTML;
  releaseRequests(text.content);
  return text.innerHTML;
}

/** Outside a list, Tab must still move the focus out of the area. */
function commandOf({ key, ctrlKey, metaKey, altKey, shiftKey }: KeyboardEvent): string | undefined {
  if (key === 'Tab') {
    const node = getSelection()?.anchorNode;
    const item = (node instanceof Element ? node : node?.parentElement)?.closest('li');
    if (!item?.isContentEditable) return undefined;
    return shiftKey ? 'outdent' : 'indent';
  }
  return (ctrlKey || metaKey) && !altKey && !shiftKey ? shortcuts[key.toLowerCase()] : undefined;
}

/**
 * Makes an editor of an area, with the web view's own commands. The user can edit while the area is
 * editable.
 */
export function addRichText(owner: Owner, area: HTMLElement, options: RichTextOptions): RichText {
  /** Holds the text that the area will show once the cleaner has loaded. */
  let waiting = '';
  let isEdited = false;
  area.classList.add('rich-text');

  /** Runs again later, in case the cleaner could not be loaded at first. */
  function fill(): void {
    const text = waiting;
    withCleanHolder(text, (holder) => {
      if (text !== waiting) return;
      waiting = '';
      // The present content was typed while the cleaner was loading.
      area.prepend(...holder.childNodes);
    });
  }

  /** Until the cleaner has loaded, the content of the area must not be read. */
  function markup(): string | undefined {
    let found: string | undefined;
    if (waiting) fill();
    withCleanHolder(area.innerHTML, (holder) => {
      found = isBlankText(holder) ? '' : markupOf(holder);
    });
    return found;
  }

  function show(text: string): void {
    waiting = '';
    isEdited = false;
    // If the markup has not changed, the user keeps the caret.
    if (text === area.innerHTML) return;
    area.replaceChildren();
    waiting = text;
    if (waiting) fill();
  }

  function settle(): void {
    if (!isEdited) return;
    isEdited = false;
    // Reads the area once the cleaner has loaded, together with any text that was waiting.
    withCleanNodes(
      '',
      owner.whileAlive(() => options.onEdit?.(markup() ?? '')),
    );
  }

  /** A command acts on the page's selection, which may lie in another editor. */
  function run(command: string, argument?: string): void {
    if (!area.isContentEditable) return;
    area.focus();
    if (!area.contains(getSelection()?.anchorNode ?? null)) return;
    const change = () => document.execCommand(command, false, argument);
    if (listCommand.test(command)) keepCaret(area, change);
    else change();
  }

  function paste(event: ClipboardEvent): void {
    const pasted = event.clipboardData?.getData('text/html');
    if (!pasted) return;
    event.preventDefault();
    withCleanHolder(pasted, (holder) => run('insertHTML', holder.innerHTML));
  }

  listen(owner, area, 'focus', fill);
  listen(owner, area, 'blur', settle);
  listen(owner, area, 'input', () => {
    isEdited = true;
  });
  listen(owner, area, 'paste', ({ originalEvent }) => paste(originalEvent as ClipboardEvent));
  // Dropped content would enter the page without being cleaned.
  listen(owner, area, 'drop', (event) => event.preventDefault());
  listen(owner, area, 'keydown', (event) => {
    const command = commandOf(event.originalEvent as KeyboardEvent);
    if (!command) return;
    event.preventDefault();
    run(command);
  });
  if (options.toolbar) {
    // The area keeps its selection, and the phone keeps its keyboard open.
    listen(owner, options.toolbar, 'mousedown', (event) => event.preventDefault());
    listen(
      owner,
      options.toolbar,
      'click',
      '[data-edit]',
      everyTap((event) => {
        event.preventDefault();
        const [command = '', argument] = String(event.currentTarget.dataset.edit).split(' ');
        run(command, argument);
      }),
    );
  }
  return { run, markup, show, isEdited: () => isEdited, settle };
}
