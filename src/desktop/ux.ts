import { vq } from '#core/root';

declare global {
  interface VqRoot {
    ux: VqUx;
  }
  interface VqUx {}
}

vq.ux ??= {} as VqUx;

/** Server scripts find the desktop's own components by their names in this object. */
export const { ux } = vq;
