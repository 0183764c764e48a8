import { onTestFinished } from 'vitest';
import { guardSteps } from './leaving';

/** Holds back the next step, as a filled form does. The returned function agrees to lose the form. */
export function holdStep(): () => void {
  let held = (): void => {};
  const release = guardSteps((step) => {
    held = step;
    return true;
  });
  onTestFinished(release);
  return () => {
    release();
    held();
  };
}
