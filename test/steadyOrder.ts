import { BaseSequencer, type TestSpecification } from 'vitest/node';

/** Journeys share a process too, but no state of the app. */
const sharesState = ({ project: { name, config } }: TestSpecification) =>
  !config.isolate && (config.browser.enabled || name === 'node');

/**
 * Starts files that share a page or a thread in the order of their names. A test that depends on an earlier one then
 * fails for everybody, and not only on some machines. All other files keep Vitest's order.
 */
export class SteadyOrder extends BaseSequencer {
  override async sort(files: TestSpecification[]): Promise<TestSpecification[]> {
    const inTurn = files
      .filter(sharesState)
      .sort((one, other) => (one.moduleId < other.moduleId ? -1 : 1));
    return [...inTurn, ...(await super.sort(files.filter((file) => !sharesState(file))))];
  }
}
