import { LOGGER } from '#core/log/logger';
import { needs } from '#core/needs';
import { vq } from '#core/root';
import { ajax } from '#core/server/ajax';
import { isPictureSentAsData, pictureAddress, pictureRequest } from './userPicture';

declare global {
  interface VqRoot {
    getImageSrc: typeof getImageSrc;
    setImageSrc(source: string): void;
  }
}

interface Picture {
  imageData?: string;
  lastModified?: string;
  SERVER_SYNCTIME?: string;
}

const timeToDraw = 100;

/** The device keeps the picture. If its store is full, the user need not know. */
function keep({ imageData, lastModified, SERVER_SYNCTIME = '' }: Picture): void {
  const value = { imageData, lastModified };
  const record = { id: 'USER_IMAGE', value, serverdatetime: SERVER_SYNCTIME };
  try {
    needs.metadata.storeMetaData('USER_IMAGE', record, () => {}, undefined, 'N');
  } catch (error) {
    LOGGER.error(`Error ${error}`);
  }
}

/**
 * Hands over the source of the user's picture. Without one, the built-in picture stays. The second
 * callback always runs at the end.
 */
export function getImageSrc(setter: (source: string) => void, finish?: () => void): void {
  if (!isPictureSentAsData()) {
    setter(pictureAddress('GET'));
    finish?.();
    return;
  }
  ajax({
    ...pictureRequest(),
    failureMessage: false,
    success(answer) {
      const { response: picture } = (answer ?? {}) as { response?: Picture };
      if (!picture?.imageData) return;
      setter(picture.imageData);
      setTimeout(() => keep(picture), timeToDraw);
    },
    complete: finish,
  });
}

vq.getImageSrc = getImageSrc;
