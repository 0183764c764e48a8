/*
 * Draws the large icon of a workspace, and registers it so that containers can create it by its
 * `xtype`, as the landing page does.
 */
import { publish } from '#core/registries/publish';
import { registerType } from '../toolkit/base/component';
import { Icon, type IconClasses } from './icon';
import { workspacePicture } from './workspacePicture';

/** A large icon of a workspace, of fixed size. */
export class MasterIcon extends Icon {
  override initComponent(): void {
    Object.assign(this, { width: 150, height: 150 });
    super.initComponent();
  }

  protected override get classes(): IconClasses {
    // For DESK the picture gets the classes `DESKMaster flaticon-default flaticon-DESK`. The
    // default keeps the word "undefined" out of them.
    const { iconCls = '' } = this;
    return {
      holder: 'widget_holder',
      picture: `cardwsiconDefault ${workspacePicture(iconCls, `${iconCls}Master`)}`,
      label: 'cardws_text',
    };
  }
}

registerType('quorvel-master-icon', MasterIcon);
publish('vq.applnlayout.card.master.icon', MasterIcon);
