import { beforeEach, type TestContext } from 'vitest';

export interface Exempt {
  /** The reasons why the binding does not run some cases, by the name of the case or of its group. */
  exemptions?: Record<string, string>;
}

/** Skips the cases from which the binding is exempt, and shows the reason. */
export function skipExempt({ exemptions = {} }: Exempt): void {
  beforeEach(({ task, skip }: TestContext) => {
    const reason = exemptions[task.name] ?? exemptions[task.suite?.name ?? ''];
    if (reason) skip(reason);
  });
}
