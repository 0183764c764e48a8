import { DockedIcons } from '../../catalogue/dockedIcons';
import { Drawer } from './drawer';

const flashTime = 1500;

/** The layer with the closed widgets. It opens by itself for a moment when a widget is added. */
export class DockLayer extends Drawer {
  declare icons: DockedIcons;
  private isFlashing?: boolean;
  /** True once the pointer has moved over the layer. It may only rest where a widget was closed. */
  private isPointedAt?: boolean;
  private stopWaiting?: () => void;

  protected override derive(settings: object): object {
    return {
      ...super.derive(settings),
      id: 'DOCK_LAYER_MENU',
      mark: 'dockMENU_visible',
      corner: 'tr',
    };
  }

  override initComponent(): void {
    super.initComponent();
    this.icons = new DockedIcons({
      id: 'widgetCatalogContainer',
      cls: 'widgetcatlContainer widgetCat_menuLayout',
    });
    this.add({ xtype: 'container', id: 'WIDGET_CATALOGUE_OUTER', items: this.icons });
    this.listen(this.icons, 'remove', () => {
      if (!this.icons.items.length) this.hide();
    });
  }

  override initEvents(): void {
    super.initEvents();
    this.listen(this.element, 'pointermove', () => {
      this.isPointedAt = true;
    });
  }

  /** Without closed widgets the layer doesn't open. */
  override openFrom(button: HTMLElement): void {
    if (this.icons.items.length) super.openFrom(button);
  }

  /** Opens or closes the layer for the user. If it has opened by itself, it now stays open. */
  toggle(button: HTMLElement): void {
    if (this.hidden) this.openFrom(button);
    else if (this.isFlashing) this.stay();
    else this.hide();
  }

  flash(button: HTMLElement): void {
    if (!this.hidden) return;
    this.isFlashing = true;
    this.isPointedAt = false;
    this.openFrom(button);
    this.waitForEnd();
  }

  /** A layer that opens by itself must not take the focus. */
  override focus(): void {
    if (this.isFlashing) return;
    const [first] = this.icons.items;
    if (first) first.focus();
    else this.element.focus();
  }

  override hide(): void {
    super.hide();
    this.stopWaiting?.();
    this.isFlashing = false;
  }

  private stay(): void {
    this.isFlashing = false;
    this.focus();
  }

  private waitForEnd(): void {
    this.stopWaiting = this.later(flashTime, () => this.endFlash());
  }

  /** Closes a layer that has opened by itself, unless the user has begun to use it. */
  private endFlash(): void {
    if (!this.isFlashing) return;
    const inUse = this.isPointedAt ? ':hover, :focus-within' : ':focus-within';
    if (this.element.matches(inUse)) this.waitForEnd();
    else this.hide();
  }
}
