/*
 * Gives a menu bar a button whose menu is built from the menu trees when it opens, not when the
 * button is drawn. The show and hide events of each new menu keep the button's expanded state in
 * step.
 */
import { runSafely } from '#core/log/runSafely';
import { VWMC, VWMH } from '#core/registries/menuHandlers';
import { menuTrees } from '#kit/menus/menuTrees';
import { registerType } from '../toolkit/base/component';
import { Button } from '../toolkit/buttons/button';
import type { Menu } from '../toolkit/menu/menu';
import { initiateMenuGeneration } from './dropDownMenus';

/** Opens a menu that is made again for each click, since handlers may change it. */
export class DropDownTool extends Button {
  declare itemId: string;
  declare wsId: string;

  override onRender(parent: HTMLElement, before: Node | null): void {
    super.onRender(parent, before);
    Object.assign(this.element, { ariaHasPopup: 'menu', ariaExpanded: 'false' });
  }

  protected override toggleMenu(): void {
    // A missing or hidden menu is replaced, while one on show is kept, so that this click can
    // close it.
    if (this.menu?.hidden !== false) this.menu = this.createMenu();
    super.toggleMenu();
  }

  override beforeDestroy(): void {
    this.menu?.destroy();
  }

  private createMenu(): Menu | undefined {
    const menu = initiateMenuGeneration(menuTrees(), this.wsId, this.itemId);
    if (!menu) return undefined;
    for (const [event, isOpen] of Object.entries({ show: true, hide: false })) {
      menu.on(event, () => {
        this.element.ariaExpanded = String(isOpen);
      });
    }
    // Runs before the menu is shown, so entries that a handler adds are there at once.
    runSafely(() => VWMH.executeHandler(this.itemId, VWMC.EVENT_DRILL_DOWN_MENU, { menu }));
    return menu;
  }
}

registerType('dropdowntool', DropDownTool);
