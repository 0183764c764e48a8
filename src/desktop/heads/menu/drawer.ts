import { byId } from '../../toolkit/base/componentTable';
import { animate } from '../../toolkit/effects/animate';
import { Menu } from '../../toolkit/menu/menu';
import './drawer.css';

/** The greatest height of a drawer if there are no workspaces below the header. */
const fallbackHeight = 570;
/** The distance of floating boxes from the edges of the page. */
const margin = 4;

/** A menu that opens from a button in the header, and covers one side of the workspace. */
export class Drawer extends Menu {
  /** The class of the workspaces while the drawer is open. */
  declare mark: string;
  /** The corner at which the drawer opens. */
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
