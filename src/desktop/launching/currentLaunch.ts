import { LOGGER } from '#core/log/logger';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { Emitter } from '../toolkit/base/emitter';

const longestWait = 30_000;

export const activeWorkspaceId = (): string | undefined =>
  workspaceMetadata.getWorkspaceManager()?.getActiveTab?.()?.itemId;

/** The way from a click to the record of an app. Its timers and masks end with it. */
export class Launch extends Emitter {
  workspaceId?: string;
  /** True if the launch opens the next layouts, and not the user. */
  opensLayouts?: boolean;

  constructor(settings: Pick<Launch, 'workspaceId' | 'opensLayouts'>) {
    super(settings);
    const tabs: unknown = workspaceMetadata.getWorkspaceManager();
    if (!(tabs instanceof Emitter)) return;
    this.listen(tabs, 'tabchange', (_tabs, { itemId }) => {
      if (itemId !== this.workspaceId) this.destroy();
    });
  }

  /** Runs a function as soon as a condition is met, which is checked after each period. */
  waitFor(isThere: () => unknown, goOn: () => void, period = 300): void {
    const end = performance.now() + longestWait;
    const look = () => {
      if (isThere()) goOn();
      else if (performance.now() < end) this.later(period, look);
      else {
        LOGGER.error(`The launch into ${this.workspaceId} has waited in vain.`);
        this.destroy();
      }
    };
    look();
  }
}

let latest: Launch | undefined;

export const endLaunch = (): void => latest?.destroy();

/** Starts a launch, and ends one that is still running. */
export function startLaunch(workspaceId?: string, opensLayouts = false): Launch {
  endLaunch();
  latest = new Launch({ workspaceId, opensLayouts });
  return latest;
}

/** Returns the running launch, or starts one. Business code may call any step without a launch. */
export const currentLaunch = (): Launch =>
  latest && !latest.hasEnded ? latest : startLaunch(activeWorkspaceId());

export const isLaunching = (): boolean => latest !== undefined && !latest.hasEnded;

export const isLaunchOpeningLayouts = (): boolean => isLaunching() && latest?.opensLayouts === true;
