import { MessageBus } from '#core/bus/messageBus';
import { Lifetime, type Owner } from '#core/components/lifetime';
import { needs } from '#core/needs';
import { lacksBusinessCode } from '#workspace/managers/workspaceModule';

/** Shows the notice until its owner ends. Its button calls `tryAgain`. */
export type ShowNotice = (notice: Owner, tryAgain: () => void, title?: string) => void;

const networkEvent = 'vq.env.network.stateChanged';
const allAgainEvent = 'vq.failedLoad.allAgain';

/**
 * Says in the place of a widget that its data has not come, and loads it again when the connection
 * is back. What the widget already shows stays, without a notice.
 */
export class FailedLoad {
  private notice?: Lifetime;
  private hasData = false;

  constructor(
    private readonly widget: Pick<Owner, 'own' | 'hasEnded'>,
    private readonly show: ShowNotice,
    private readonly load: () => void,
  ) {}

  /** True as long as the notice stands. */
  get isTold(): boolean {
    return this.notice?.hasEnded === false;
  }

  /**
   * Runs when a load has failed. After one that has brought data, this does nothing. A widget that
   * has no frame yet passes its title.
   */
  tell(title?: string): void {
    if (this.hasData || this.notice || this.widget.hasEnded) return;
    const notice = new Lifetime();
    this.notice = notice;
    // Business code that has not come either arrives first, since it may have a say in what loads.
    const loadAgain = () => {
      const awaited = [...(WUXDOWNLOADMGR.awaited ?? [])];
      WUXDOWNLOADMGR.requestScripts(awaited, notice.whileAlive(this.load));
    };
    MessageBus.subscribe(networkEvent, '', notice, () => {
      if (needs.networkState === 'ACTIVE') loadAgain();
    });
    MessageBus.subscribe(allAgainEvent, '', notice, loadAgain);
    notice.own(() => {
      MessageBus.unsubscribe(networkEvent, '', notice);
      MessageBus.unsubscribe(allAgainEvent, '', notice);
    });
    this.widget.own(() => notice.end());
    // All widgets of a screen wait for the same business code, so one tap is enough for them.
    const tryAgain = () => (lacksBusinessCode() ? MessageBus.publish(allAgainEvent) : loadAgain());
    this.show(notice, tryAgain, title);
  }

  /** Runs when data has come, before it is drawn. */
  end(): void {
    this.hasData = true;
    this.notice?.end();
  }
}
