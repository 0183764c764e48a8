import { vq } from '#core/root';
import { showPicture } from '#kit/files/showPicture';

const images = '.vq-maximize-userimg, .vq-userimage, [data-item-id="vq-pic"]';

/** Shows the picture wherever the page shows the user. */
export const setImageSrc = (source: string): void => showPicture(source, images);

vq.setImageSrc = setImageSrc;
