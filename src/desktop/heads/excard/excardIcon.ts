/*
 * Draws a workspace as an icon of fixed size whose classes depend on whether it is selected. The
 * owner sets the first state through the settings and later ones through setSelected, which
 * redraws the icon.
 */
import { publish } from '#core/registries/publish';
import { getText } from '#workspace/utilities/texts';
import { Icon, type IconClasses } from '../../catalogue/icon';
import { workspacePicture } from '../../catalogue/workspacePicture';
import { registerType } from '../../toolkit/base/component';

const size = 60;

/**
 * The icon of a workspace in the header. Its size is fixed, and its picture changes while the workspace is on show.
 */
export class ExcardIcon extends Icon {
  isSelected?: boolean;

  override initComponent(): void {
    Object.assign(this, { width: size, height: size, isCurrent: this.isSelected });
    super.initComponent();
  }

  setSelected(isSelected: boolean): void {
    const { itemId } = this;
    this.isSelected = isSelected;
    this.isCurrent = isSelected;
    // For the workspace A this changes between 'A-selected' and 'A'.
    this.iconCls = isSelected ? `${itemId}-selected` : itemId;
    this.update();
  }

  protected override get shownLabel(): string {
    return getText(this.label, size, this.classes.label);
  }

  protected override get classes(): IconClasses {
    const { isSelected, itemId, iconCls } = this;
    // A selected icon builds its class from itemId, because iconCls is still the plain id when an
    // icon starts out selected. For A the results are 'A-selectedMaster active-ws' and 'AMaster'.
    const themeClass = isSelected ? `${itemId}-selectedMaster active-ws` : `${iconCls}Master`;
    return {
      holder: 'excardwsicon_holder',
      picture: `excardwsicon ${workspacePicture(itemId, themeClass)}`,
      label: 'excardwslabel',
    };
  }
}

registerType('quorvel-excard-master-icon', ExcardIcon);
publish('vq.applnlayout.excard.mastericon', ExcardIcon);
