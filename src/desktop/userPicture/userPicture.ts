import { pictureAddress } from '#kit/session/userPicture';
import type { MessageWindow } from '../controls/notices/messageWindow';
import { Component, type ComponentSettings } from '../toolkit/base/component';
import { nameButton } from '../toolkit/base/iconButton';
import { createPicture } from '../toolkit/base/picture';
import type { FormPanel } from '../toolkit/forms/formPanel';
import type { Window } from '../toolkit/windows/window';
import { type Notice, showNotice } from './notice';
import { closeSettingsMenu, openSettingsMenu } from './settingsMenu';
import { openUploadWindow } from './uploadWindow';
import './userPicture.css';

export interface UserPictureSettings extends ComponentSettings {
  /** The address of the picture. */
  URL: string;
}

/** The two kinds of pictures in headers. */
export interface PictureKind {
  /** True if a press opens the menu for the user's settings. Otherwise it opens the upload. */
  hasMenu: boolean;
  frameClass: string;
  imageClass: string;
  label(): string;
  tipClass?: string;
  /** Further fields of the upload. */
  fields: Record<string, string>;
}

/** Shown until the user has a picture. */
const builtInPicture = 'pictures/user.svg';

/** Shows the user's picture on a button. There is only one on the page, whose parts have fixed ids. */
export class UserPicture extends Component {
  declare kind: PictureKind;
  declare URL: string;
  wndDetailedPictureEdit?: Window;
  pictUploadForm?: FormPanel;
  paramObj?: Record<string, string>;
  wndMsg?: MessageWindow;
  declare private button: HTMLButtonElement;
  declare private image: HTMLImageElement;

  constructor(settings?: UserPictureSettings) {
    super(settings);
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    const { kind, URL: src, width, height } = this;
    this.button = document.createElement('button');
    this.image = document.createElement('img');
    const { button, image } = this;
    Object.assign(button, { type: 'button', id: 'uesrFrameEdit', className: kind.frameClass });
    Object.assign(image, { id: 'picedit', className: kind.imageClass, alt: '', src });
    if (!kind.hasMenu) Object.assign(image, { width, height });
    nameButton(button, kind.label());
    if (kind.tipClass) button.dataset.tipClass = kind.tipClass;
    button.append(image);
    if (kind.hasMenu) this.announceMenu();
    super.onRender(parent, before);
    this.element.append(button);
  }

  override initEvents(): void {
    super.initEvents();
    const { button, image, kind } = this;
    this.listen(button, 'click', (event) => {
      if (kind.hasMenu) this.showSettingMenu(event);
      else this.editUploadPicture();
    });
    this.listen(image, 'error', () => {
      if (!image.src.endsWith(builtInPicture)) image.src = builtInPicture;
    });
  }

  override beforeDestroy(): void {
    super.beforeDestroy();
    closeSettingsMenu();
    this.wndDetailedPictureEdit?.destroy();
  }

  /** Opens the window in which the user chooses another picture. */
  editUploadPicture(): void {
    openUploadWindow(this);
  }

  showSettingMenu(event: MouseEvent): void {
    openSettingsMenu(this, event);
  }

  showInfoWindow(notice: Notice): void {
    this.wndMsg = showNotice(notice);
  }

  reload(): void {
    this.URL = pictureAddress('GET');
    this.image.src = this.URL;
  }

  private announceMenu(): void {
    const marker = createPicture('menulayoutsettingsiconDefault userimage-dropdown');
    marker.id = 'userimage-dropdown';
    this.button.ariaHasPopup = 'menu';
    this.button.append(marker);
  }
}
