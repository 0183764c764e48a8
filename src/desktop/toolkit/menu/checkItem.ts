import { registerType } from '../base/component';
import { type GroupMember, othersInGroup } from '../base/group';
import { MenuItem } from './menuItem';
import type { MenuItemSettings } from './menuTypes';

export interface CheckItemSettings extends MenuItemSettings {
  checked?: boolean;
  /** The name of a group, of which only one entry is ticked. */
  group?: string;
}

/** An entry that a click ticks and unticks, also if it has a sub-menu. */
export class CheckItem extends MenuItem implements GroupMember {
  checked?: boolean;
  group?: string;

  constructor(settings?: CheckItemSettings) {
    super(settings);
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    super.onRender(parent, before);
    this.showTick();
  }

  /** Ticks or unticks the entry, unless a listener of "beforecheckchange" refuses. */
  setChecked(isChecked: boolean, isQuiet = false): void {
    if (isChecked === Boolean(this.checked)) return;
    if (!isQuiet && !this.fireEvent('beforecheckchange', this, isChecked)) return;
    this.checked = isChecked;
    if (this.rendered) this.showTick();
    if (isChecked) {
      for (const other of othersInGroup<CheckItem>(this)) other.setChecked(false, isQuiet);
    }
    if (!isQuiet) this.fireEvent('checkchange', this, isChecked);
  }

  protected override get role(): string {
    return this.group ? 'menuitemradio' : 'menuitemcheckbox';
  }

  protected override press(event: MouseEvent): void {
    this.setChecked(this.group ? true : !this.checked);
    super.press(event);
  }

  private showTick(): void {
    this.element.ariaChecked = String(Boolean(this.checked));
  }
}

registerType('checkitem', CheckItem);
