import { element } from '../../document/element';

const side = 100;

/** Returns a small copy of a picture, since several photos at full size are too much for a phone. */
export async function thumbnailOf(file: File): Promise<HTMLImageElement> {
  const picture = await createImageBitmap(file, { resizeWidth: side, resizeHeight: side });
  const canvas = element('canvas', { width: side, height: side });
  canvas.getContext('2d')?.drawImage(picture, 0, 0);
  picture.close();
  return element('img', { src: canvas.toDataURL(), alt: '' });
}
