import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';

type Messages = typeof import('./messages');

declare global {
  interface VqRoot extends Record<keyof Messages, () => Promise<void>> {}
}

/** Few users open these windows, so their code loads on first use. */
const onFirstUse = (name: keyof Messages) => (): Promise<void> =>
  import('./messages').then(
    (messages) => messages[name](),
    (error) => LOGGER.error(`The window ${name} could not be loaded.`, error),
  );

Object.assign(vq, {
  vendor: onFirstUse('vendor'),
  dwnldIM: onFirstUse('dwnldIM'),
  ceoMessage: onFirstUse('ceoMessage'),
});
