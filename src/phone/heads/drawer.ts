import { focusPanel } from '#kit/document/forms/panelFocus';
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import './drawer.css';

/**
 * Slides a panel in over the page. The style sheet moves it, so that a slow phone keeps up. The panel's
 * style says whether it is open, even while it still moves.
 */
export class Drawer {
  private returnFocus?: () => void;

  constructor(
    private readonly panel: JQuery,
    private readonly overlay: JQuery,
    /** The closed panel lies beyond this edge of the screen. */
    private readonly side: 'left' | 'right',
  ) {
    panel.addClass(`vq-drawer vq-drawer--${side}`);
    listen(pageOwner, overlay.addClass('vq-drawer__overlay'), 'click', () => this.close());
  }

  isOpen(): boolean {
    const left = Math.round(this.panel[0]?.getBoundingClientRect().left ?? 0);
    return this.side === 'left' ? left === 0 : left !== document.documentElement.clientWidth;
  }

  open(): void {
    this.returnFocus?.();
    this.show(true);
    this.returnFocus = focusPanel(this.panel[0] as HTMLElement, () => this.close());
  }

  close(): void {
    this.show(false);
    this.returnFocus?.();
    this.returnFocus = undefined;
  }

  private show(isOpen: boolean): void {
    this.panel.toggleClass('open', isOpen);
    this.overlay.css('display', isOpen ? 'block' : 'none');
    $('body').toggleClass('no-scroll', isOpen);
  }
}
