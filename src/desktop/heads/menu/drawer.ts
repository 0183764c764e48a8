import { byId } from '../../toolkit/base/componentTable';
import { animate } from '../../toolkit/effects/animate';
import { Menu } from '../../toolkit/menu/menu';
import './drawer.css';

/** Is how high a drawer may be where no workspaces stand below the header. */
const fallbackHeight = 570;
/** What floats keeps this distance from the edges of the page. */
const margin = 4;

/** Hangs from a button in the header, and covers one side of the workspace. */
export class Drawer extends Menu {
  /** The workspaces carry this class while the drawer is open. */
  declare mark: string;
  /** Is the corner from which the drawer comes. */
  declare corner: 'tl' | 'tr';

  protected override derive(settings: object): object {
    return { ...super.derive(settings), keys: false };
  }

  openFrom(button: HTMLElement): void {
    this.showAt(button, `${this.corner}-b${this.corner[1]}`);
  }

  override onShow(): void {
    const workspaces = byId('CONTENT_AREA');
    workspaces?.addClass(this.mark);
    const height = workspaces?.getHeight() || fallbackHeight;
    this.element.classList.add('vq-drawer');
    this.element.style.maxHeight = `${height - margin}px`;
    super.onShow();
    animate(this.element, 'slideIn', { anchor: this.corner, easing: 'easeIn' });
  }

  override onHide(): void {
    byId('CONTENT_AREA')?.removeClass(this.mark);
    super.onHide();
  }
}
