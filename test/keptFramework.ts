import { vi } from 'vitest';
import { vq } from '#core/root';
import {
  forgetMetadata,
  keepClasses,
  keepHandlers,
  keepMembers,
  keepPhone,
  keepSettings,
  keepSubscribers,
  keepTexts,
  keepTypes,
} from './keptState';

/** Screens keep references to the records with the user's data, so the records themselves are emptied. */
function forgetUser(): void {
  vq.userDetails ??= {};
  for (const record of [vq.userDetails, vq.zav?.globals ?? {}]) {
    for (const [name, value] of Object.entries(record)) {
      if (typeof value !== 'function') delete record[name];
    }
  }
  vq.zav?.userDetails?.setDetails(vq.userDetails);
}

/**
 * Many test files share a page or a thread, one after the other. Each finds the framework as new, except for the
 * modules that have loaded. Call this before the file's own modules load, and the returned function afterwards.
 */
export function keepFramework() {
  const beforeModules = [keepSettings(), keepTexts(), keepTypes(), keepPhone()];
  return () => {
    // Everything that the file's modules have made while loading stays, since they won't run again.
    const afterModules = [keepClasses(), keepHandlers(), keepSubscribers()];
    const restoreMembers = keepMembers();
    return {
      endMocks() {
        // These members may include a mock that the file has made while loading, so mocks end afterwards.
        restoreMembers();
        vi.restoreAllMocks();
        vi.unstubAllGlobals();
      },
      restore() {
        forgetUser();
        for (const restore of [...beforeModules, ...afterModules].reverse()) restore();
        forgetMetadata();
      },
    };
  };
}
