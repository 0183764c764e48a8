import { vq } from '#core/root';
import { showPicture } from '#kit/files/showPicture';
import { whenLoaded } from '#kit/windows/failedModule';
import type { PictureUpload } from './storePicture';

declare global {
  interface VqRoot {
    editUploadPicture: typeof editUploadPicture;
    pictureUpload: typeof pictureUpload;
  }
}

/** Replaces the picture in all elements that show the user. */
export const setImageSrc = (source: string): void =>
  showPicture(source, '[data-item-id="vq_picedit"]');

/** Few users change their picture, so the code for it is loaded at the first call. */
const loadForm = () => import('./pictureForm');

/** Lets the user choose another picture. */
export const editUploadPicture = (): Promise<void> =>
  whenLoaded('vq.editUploadPicture', loadForm(), ({ openPictureForm }) => openPictureForm());

/** Sends a form with its file. */
const pictureUpload = (upload: PictureUpload): Promise<void> =>
  loadForm().then((form) => form.pictureUpload(upload));

Object.assign(vq, { setImageSrc, editUploadPicture, pictureUpload });
