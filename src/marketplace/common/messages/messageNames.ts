import { vq } from '#core/root';
import { tellFailedModule } from '#kit/windows/failedModule';

type Messages = typeof import('./messages');

declare global {
  interface VqRoot extends Record<keyof Messages, () => Promise<void>> {}
}

let opening: Promise<void> | undefined;

async function open(name: keyof Messages): Promise<void> {
  try {
    const messages = await import('./messages');
    messages[name]();
  } catch {
    tellFailedModule(`vq.${name}`);
  } finally {
    opening = undefined;
  }
}

/**
 * Few users open these windows, so their code loads on first use. A second tap while it loads opens no second window.
 */
const onFirstUse = (name: keyof Messages) => (): Promise<void> => {
  opening ??= open(name);
  return opening;
};

Object.assign(vq, {
  vendor: onFirstUse('vendor'),
  dwnldIM: onFirstUse('dwnldIM'),
  ceoMessage: onFirstUse('ceoMessage'),
});
