import { BaseSequencer, type TestSpecification } from 'vitest/node';

const isOnSharedPage = ({ project: { config } }: TestSpecification) =>
  config.browser.enabled && !config.isolate;

/**
 * Runs files that share a page in the order of their names. A test that depends on an earlier one then fails always
 * or never, and not only on some machines. All other files keep Vitest's order.
 */
export class SteadyOrder extends BaseSequencer {
  override async sort(files: TestSpecification[]): Promise<TestSpecification[]> {
    const inTurn = files
      .filter(isOnSharedPage)
      .sort((one, other) => (one.moduleId < other.moduleId ? -1 : 1));
    return [...inTurn, ...(await super.sort(files.filter((file) => !isOnSharedPage(file))))];
  }
}
