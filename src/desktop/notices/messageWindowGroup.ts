import type { EmitterSettings } from '../toolkit/base/emitter';
import { WindowGroup } from '../toolkit/windows/windowGroup';
import type { MessageWindow } from './messageWindow';

/** Notices stand one above the other. Each takes the lowest slot that is free. */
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

  /** Returns the height of all notices in the slots below one, with the gaps between them. */
  heightBelow({ pos: slot = 0 }: MessageWindow, gap: number): number {
    return this.windows
      .filter(({ pos = slot }) => pos < slot)
      .reduce((height, notice) => height + notice.getHeight() + gap, 0);
  }

  freeSlot(slot: number): void {
    this.positions = this.positions.filter((other) => other !== slot);
  }
}

export const MessageWindowMgr = new MessageWindowGroup();
