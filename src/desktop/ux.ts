import { vq } from '#core/root';

declare global {
  interface VqRoot {
    ux: VqUx;
  }
  interface VqUx {}
}

vq.ux ??= {} as VqUx;

/** Server scripts know the desktop's own components by the names that stand here. */
export const { ux } = vq;
