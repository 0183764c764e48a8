import { needs } from '#core/needs';
import { partWithId } from '#kit/document/elements/partWithId';
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import { getImageSrc } from '#kit/session/loadPicture';
import { userName } from '#kit/session/userName';
import { drawTemplate } from '#kit/views/drawTemplate';
import { preferences } from '#metadata/preferences/preferences';
import { closePopup } from '../../page/popup/popup';
import { utility } from '../../page/utility';
import { fileUploadContent, offeredSources } from '../mediaSelection/choices';
import { chooseFile } from '../mediaSelection/chooseFile';
import { setImageSrc } from './setImageSrc';
import { storePicture } from './storePicture';
import './userPicture.css';

const wantedSources = ['gallery', 'camera'];

function openMediaSelection(): void {
  const content = fileUploadContent({ sourceType: [...wantedSources] });
  if (content) chooseFile(content, storePicture);
}

const isPicture = (file: File): Promise<boolean> =>
  new Promise((resolve) => {
    const picture = new Image();
    const finish = ({ type }: Event) => {
      URL.revokeObjectURL(picture.src);
      resolve(type === 'load');
    };
    picture.addEventListener('load', finish);
    picture.addEventListener('error', finish);
    picture.src = URL.createObjectURL(file);
  });

/** A file that isn't a picture is ignored. */
async function takeFromBrowser(input: HTMLInputElement): Promise<boolean> {
  const [file] = input.files ?? [];
  // Cleared, so that the user can choose the same file again.
  input.value = '';
  return file !== undefined && (await isPicture(file)) && (await storePicture(file));
}

function fill(popup: JQuery): void {
  popup.find('.vq-user-name-max').text(userName());
  popup.find('.vq-user-info-max').text(preferences.getLastLoginDateTime() ?? '');
  getImageSrc(setImageSrc);
}

/** The headers open this pop-up, which stays on the page. */
function addPopup(markup: string): void {
  const popup = $(markup).appendTo(partWithId('app'));
  const input = popup.find<HTMLInputElement>('#takePictureField');
  const close = () => closePopup(popup[0] as HTMLElement);
  const choosePicture = () => {
    if (needs.networkState !== 'ACTIVE') close();
    else if (needs.isHybrid && offeredSources(wantedSources).length > 0) {
      close();
      openMediaSelection();
    } else input.trigger('click');
  };
  popup
    .on('popupafteropen', () => {
      fill(popup);
      utility.disablePageScrolling();
    })
    .on('popupafterclose', () => utility.enablePageScrolling());
  listen(pageOwner, popup, 'click', '.ui-btn-right', close);
  listen(pageOwner, popup, 'click', '#pictureupload', choosePicture);
  input.on('change', async () => {
    if (await takeFromBrowser(input[0] as HTMLInputElement)) close();
  });
}

document.addEventListener('pageinit', () => drawTemplate('userpicture.vqtpl', {}, addPopup), {
  once: true,
});
