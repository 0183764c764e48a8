/*
 * Lets the user choose files through a temporary file input, keeps each chosen file under a new id
 * and gives back the resulting addresses. The camera takes one image this way, and the file
 * chooser takes several files of any kind.
 */
import { id } from '#core/values/ids';
import type { Container, Fail, Hybrid, Ok } from '../container';
import { keepChosen } from './files';

/** The input is on the page while the user chooses, so that a test can fill it. */
function chooseFiles(wanted: { accept: string; multiple: boolean }, ok: Ok<string[]>, fail: Fail) {
  const input = document.createElement('input');
  Object.assign(input, { type: 'file', hidden: true }, wanted);
  input.addEventListener('change', () => {
    // Both outcomes remove the input, so none piles up on the page.
    input.remove();
    const kept = [...(input.files ?? [])].map((file) => keepChosen(file, id()));
    // If one file cannot be kept, the whole choice fails.
    Promise.all(kept).then(ok, fail);
  });
  input.addEventListener('cancel', () => {
    input.remove();
    fail('No file was chosen.');
  });
  document.body.append(input);
  input.click();
}

export const camera: NonNullable<Container['camera']> = {
  getPicture(ok, fail) {
    chooseFiles({ accept: 'image/*', multiple: false }, ([address = '']) => ok(address), fail);
  },
};

export const fileChooser: Hybrid['fileChooser'] = (ok, fail = () => {}) => {
  // Callers get one string, with the addresses separated by commas. Without a failure callback a
  // cancelled choice passes silently.
  chooseFiles({ accept: '', multiple: true }, (addresses) => ok(addresses.join(',')), fail);
};
