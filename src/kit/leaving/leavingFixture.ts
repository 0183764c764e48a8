import { onTestFinished } from 'vitest';
import { leaving } from '#core/leaving/leaving';

/** Holds back the next step, as a filled form does. The returned function agrees to lose the form. */
export function holdStep(): () => void {
  let held = (): void => {};
  const { isHeldBack } = leaving;
  const release = () => {
    leaving.isHeldBack = isHeldBack;
  };
  leaving.isHeldBack = (step) => {
    held = step;
    return true;
  };
  onTestFinished(release);
  return () => {
    release();
    held();
  };
}
