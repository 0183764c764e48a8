import { needs } from '#core/needs';
import { urlEncode } from '#core/values/encoding';
import { pictureRequest } from './userPicture';

/** Returns the address for uploading a new picture, with the orientation in which it was taken. */
export function pictureTarget(orientation: number): string {
  const { url, params } = pictureRequest();
  const fields = {
    ...params,
    imgHandle: 'STORE_USER_IMAGE',
    IMG_ORIENTATION: orientation,
    isHybrid: needs.isHybrid ? 'H' : 'M',
  };
  return url + urlEncode(fields);
}
