import { vq } from '#core/root';
import { stateStore } from '../toolkit/state/stateStore';

declare global {
  interface VqRoot {
    deleteEquivalentCCYCookies: typeof deleteGridStates;
  }
}

const clear = (keys: string[]): void => keys.forEach(stateStore.clear);

/** Forgets how the user has arranged the screens. */
export const deleteCookies = (): void => clear(stateStore.keys());

/** Grids with amounts are drawn anew when the user's own currency has changed. */
const deleteGridStates = (): void => clear(stateStore.keys().filter((key) => key.endsWith('_GV')));

Object.assign(vq, { deleteCookies, deleteEquivalentCCYCookies: deleteGridStates });
