/*
 * Makes two subclasses of UserPicture that differ only in their kind. Each is registered as an
 * xtype and published under a name, which happens as soon as the module is imported.
 */
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { registerType } from '../toolkit/base/component';
import { type PictureKind, UserPicture, type UserPictureSettings } from './userPicture';

const createClass = (kind: PictureKind) =>
  class extends UserPicture {
    /**
     * The kind is set first, so that whatever super.construct starts finds it, since rendering
     * reads it.
     */
    override construct(settings: UserPictureSettings): void {
      this.kind = kind;
      super.construct(settings);
    }
  };

const wuxUserImage = createClass({
  hasMenu: false,
  frameClass: 'user-frame',
  imageClass: 'user-image',
  // As a function, the label is looked up at rendering and not while the module loads.
  label: () => frameworkText('LBL_CHANGE_PROFILE_PICTURE', 'Change Profile Picture'),
  fields: { _asywnmb: '' },
});

/** The picture for headers without other controls for the user. */
const wuxUserImageMenuLayout = createClass({
  hasMenu: true,
  frameClass: 'user-frame-menu',
  imageClass: 'user-image-menu',
  label: () => frameworkText('LBL_CHANGE_SETTINGS', 'Change Settings'),
  tipClass: 'change_settings_cls',
  fields: {},
});

registerType('wux-userimage', wuxUserImage);
registerType('wux-userimage-menulayout', wuxUserImageMenuLayout);
publish('vq.headerlogo.wuxUserImage', wuxUserImage);
publish('vq.headerlogo.wuxUserImageMenuLayout', wuxUserImageMenuLayout);
