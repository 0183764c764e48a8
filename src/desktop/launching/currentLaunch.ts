import { LOGGER } from '#core/log/logger';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { Emitter } from '../toolkit/base/emitter';

const longestWait = 30_000;

export const activeWorkspaceId = (): string | undefined =>
  workspaceMetadata.getWorkspaceManager()?.getActiveTab?.()?.itemId;

/** Leads from a click to the record of an app. Whatever it waits for or masks on the way ends with it. */
export class Launch extends Emitter {
  declare workspaceId?: string;
  /** The layouts that open now are opened by this launch, and not by the user. */
  declare opensLayouts?: boolean;

  constructor(settings: Pick<Launch, 'workspaceId' | 'opensLayouts'>) {
    super(settings);
    const tabs: unknown = workspaceMetadata.getWorkspaceManager();
    if (!(tabs instanceof Emitter)) return;
    this.listen(tabs, 'tabchange', (_tabs, { itemId }) => {
      if (itemId !== this.workspaceId) this.destroy();
    });
  }

  /** Goes on as soon as something is there, for which it looks now and then after each period. */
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

/** A new launch takes the place of one that is still on its way. */
export function startLaunch(workspaceId?: string, opensLayouts = false): Launch {
  endLaunch();
  latest = new Launch({ workspaceId, opensLayouts });
  return latest;
}

/** Business code may begin with any step, as if a launch had come that far. */
export const currentLaunch = (): Launch =>
  latest && !latest.hasEnded ? latest : startLaunch(activeWorkspaceId());

export const isLaunching = (): boolean => latest !== undefined && !latest.hasEnded;

export const isLaunchOpeningLayouts = (): boolean => isLaunching() && latest?.opensLayouts === true;
