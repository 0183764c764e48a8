import { vq } from '#core/root';
import { stateStore } from '../toolkit/state/stateStore';

declare global {
  interface VqRoot {
    deleteEquivalentCCYCookies: typeof deleteGridStates;
  }
}

const clear = (keys: string[]): void => keys.forEach(stateStore.clear);

/** Deletes the user's own arrangement of the screens. */
export const deleteCookies = (): void => clear(stateStore.keys());

/** Deletes the states of the grids, which are drawn again when the user's own currency has changed. */
const deleteGridStates = (): void => clear(stateStore.keys().filter((key) => key.endsWith('_GV')));

Object.assign(vq, { deleteCookies, deleteEquivalentCCYCookies: deleteGridStates });
