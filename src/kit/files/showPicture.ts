import { $ } from '../document/jquery';

/** Shows the picture in these images of the page, once it has loaded. */
export function showPicture(source: string, images: string): void {
  const picture = new Image();
  picture.onload = () => $(images).attr('src', source);
  picture.src = source;
}
