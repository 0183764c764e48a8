import { vq } from '#core/root';
import { whenLoaded } from '#kit/windows/failedModule';

type Messages = typeof import('./messages');

declare global {
  interface VqRoot extends Record<keyof Messages, () => Promise<void>> {}
}

let opening: Promise<void> | undefined;

/**
 * Few users open these windows, so their code loads on first use. A second tap while it loads opens no second window.
 */
const onFirstUse = (name: keyof Messages) => (): Promise<void> => {
  opening ??= whenLoaded(`vq.${name}`, import('./messages'), (messages) =>
    messages[name](),
  ).finally(() => {
    opening = undefined;
  });
  return opening;
};

Object.assign(vq, {
  vendor: onFirstUse('vendor'),
  dwnldIM: onFirstUse('dwnldIM'),
  ceoMessage: onFirstUse('ceoMessage'),
});
