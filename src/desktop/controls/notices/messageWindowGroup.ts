import type { EmitterSettings } from '../../toolkit/base/emitter';
import { WindowGroup } from '../../toolkit/windows/windowGroup';
import type { MessageWindow } from './messageWindow';

/** Places notices above one another. Each takes the lowest free slot. */
export class MessageWindowGroup extends WindowGroup {
  declare windows: MessageWindow[];
  /** The slots in use. */
  declare positions: number[];

  override construct(settings?: EmitterSettings): void {
    super.construct({ positions: [], ...settings } as EmitterSettings);
  }

  takeSlot(): number {
    let slot = 0;
    while (this.positions.includes(slot)) slot += 1;
    this.positions.push(slot);
    return slot;
  }

  /** Returns how far a notice has to be raised so that it covers no other one. */
  findRoom(notice: MessageWindow, gap: number): number {
    const others = this.windows
      .filter((other) => other !== notice && other.pos !== undefined)
      .sort((one, other) => one.raised - other.raised);
    let raised = 0;
    for (const other of others) {
      if (raised + notice.getHeight() + gap <= other.raised) break;
      raised = Math.max(raised, other.raised + other.getHeight() + gap);
    }
    return raised;
  }

  freeSlot(slot: number): void {
    this.positions = this.positions.filter((other) => other !== slot);
  }
}

export const MessageWindowMgr = new MessageWindowGroup();
