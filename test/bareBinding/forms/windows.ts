/*
 * Provides the dialogs of the bare binding under both names that are set at the end. The
 * constructor builds the content outside the page; `show` puts it in and `close` takes it out.
 */
import { plainText } from '#core/dialogs/plainText';
import { vq } from '#core/root';
import type { DialogWindow, DialogWindowConfig } from '#workspace/contract/dialog';

/** Shows a message as text, or the caller's element, with the caller's own buttons. */
class BareWindow implements DialogWindow {
  private readonly element = document.createElement('dialog');

  constructor({ title = '', message = '', items, bbar = [] }: DialogWindowConfig) {
    this.setTitle(title);
    // Each run of white space becomes one space, so a message with line breaks is shown as a
    // single line.
    this.add('p', plainText(String(message)).replace(/\s+/g, ' '));
    // Content that is not an element is not drawn.
    if (items instanceof Element) this.element.append(items);
    for (const { text = '', handler } of bbar) {
      // A click only runs the handler. The window stays open unless the handler closes it.
      this.add('button', text).addEventListener('click', () => handler?.());
    }
  }

  setTitle(title: string): void {
    this.element.ariaLabel = title;
  }

  show(): void {
    document.body.append(this.element);
    // Opens without blocking the rest of the page, unlike showModal.
    this.element.show();
  }

  close(): void {
    this.element.remove();
  }

  private add(tag: 'p' | 'button', textContent: string): HTMLElement {
    return this.element.appendChild(Object.assign(document.createElement(tag), { textContent }));
  }
}

vq.Window = BareWindow;
vq.lib.dialogBoxConfig = BareWindow;
