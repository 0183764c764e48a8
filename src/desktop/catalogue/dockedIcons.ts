/*
 * Keeps a container of small icons in step with the dock's model. It starts to follow the model
 * during its own setup, and from then on adds, shows or removes icons as entries come and go. The
 * `itemId` ties an icon to its entry.
 */
import type { AppDockItem } from '#workspace/dock/dockModel';
import { dockedIcon } from '../docks/dockedIcon';
import { followDockModel, type WidgetDock } from '../docks/followDockModel';
import type { Component } from '../toolkit/base/component';
import { Container } from '../toolkit/base/container';
import './catalogueIcon';

/** Shows an icon for each widget that the user has closed. A click opens the widget again. */
export class DockedIcons extends Container implements WidgetDock {
  override initComponent(): void {
    super.initComponent();
    followDockModel(this);
  }

  widgetDocked(entry: AppDockItem): void {
    const icon = dockedIcon(entry);
    const docked = this.findIcon(icon.itemId);
    // An entry whose icon is still here gets that one shown again, so no id has two icons.
    if (docked) docked.show();
    else this.add({ xtype: 'vq-catalog-icon', ...icon });
    this.doLayout();
  }

  widgetUnDocked(itemId: string): void {
    const icon = this.findIcon(itemId);
    if (!icon) return;
    const { element } = icon;
    // The neighbour has to be found before the icon is removed. It takes over the focus, which
    // would otherwise be lost along with the focused button.
    const neighbour = element?.nextElementSibling ?? element?.previousElementSibling;
    if (element && element === document.activeElement) (neighbour as HTMLElement | null)?.focus();
    this.remove(icon, true);
  }

  clearDock(): void {
    this.removeAll(true);
  }

  private findIcon(itemId: string): Component | undefined {
    return this.items.find((icon) => icon.itemId === itemId);
  }
}
