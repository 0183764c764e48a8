import { isSecondTap } from '#core/events/secondTap';
import { frameworkText } from '#core/texts/frameworkText';
import { VCDM } from '#workspace/dock/dockModel';
import { onDockChange } from '../../docks/followDockModel';
import { Button } from '../../toolkit/buttons/button';
import { Tooltip } from '../../toolkit/tips/tooltip';
import { DockLayer } from './dockLayer';

const tip = () => frameworkText('LBL_CLOSED_HERE', 'Apps closed here');

/** Opens the layer with the closed widgets, and shows their number. */
export class DockButton extends Button {
  declare layer: DockLayer;
  declare private counter: HTMLElement;
  declare private hint: Tooltip;

  protected override derive(settings: object): object {
    return {
      ...super.derive(settings),
      id: 'dock_menu_layout_show_icon',
      cls: 'dock_menu_layout_show_icon',
      iconCls: 'icon-closed-apps',
      handler: (_button: Button, event: MouseEvent) => {
        // Ignores the second click of a double one. The first may have opened the layer, or kept it open, and the
        // second would close it.
        if (!isSecondTap(event)) this.layer.toggle(this.element);
      },
    };
  }

  override initComponent(): void {
    this.counter = document.createElement('span');
    this.counter.className = 'closed-app-counter closed-app-counter_is-adding';
    this.text = this.counter;
    super.initComponent();
    this.layer = new DockLayer();
    this.own(() => this.layer.destroy());
    onDockChange(this, () => this.count());
    VCDM.on('appclosed', this.flash, this);
    this.own(() => VCDM.purgeListeners('appclosed', this));
  }

  override initEvents(): void {
    super.initEvents();
    const { element } = this;
    this.hint = new Tooltip({
      id: 'dock_menu_tooltip',
      target: element,
      text: tip(),
      anchor: 'left',
    });
    this.own(() => this.hint.destroy());
    this.listen(this.layer, 'hide', () => this.hint.hide());
    this.count();
  }

  private count(): void {
    const { length } = VCDM.getAppDockItems();
    this.counter.textContent = String(length);
    if (this.element) this.element.ariaLabel = `${tip()} (${length})`;
  }

  /** Shows the user where a closed widget has gone. */
  private flash(): void {
    if (!this.rendered) return;
    this.hint.show();
    this.layer.flash(this.element);
  }
}
