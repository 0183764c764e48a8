import { BaseSequencer, type TestSpecification } from 'vitest/node';

/** Journeys share a process too, but no state of the app. */
const sharesState = ({ project: { name, config } }: TestSpecification) =>
  !config.isolate && (config.browser.enabled || name === 'node');

/**
 * These take minutes, although they are short. On a clean clone Vitest only knows how long each file is, so one of them
 * would start last and keep everybody waiting.
 */
const slowFiles = [
  'backButton',
  'badMoments',
  'cast',
  'desktop/switching',
  'everyWorkspace',
  'lostAnswers',
  'twoBuilds',
  'twoWindows',
  'unsentForms/waysOut',
  'unsentForms/windows',
  'untidyServer',
].map((name) => `/journeys/${name}.test.ts`);

const isSlow = ({ moduleId }: TestSpecification) =>
  slowFiles.some((file) => moduleId.endsWith(file));

/**
 * Starts files that share a page or a thread in the order of their names. A test that depends on an earlier one then
 * fails for everybody, and not only on some machines. All other files keep Vitest's order, but for the slow ones.
 */
export class SteadyOrder extends BaseSequencer {
  override async sort(files: TestSpecification[]): Promise<TestSpecification[]> {
    const inTurn = files
      .filter(sharesState)
      .sort((one, other) => (one.moduleId < other.moduleId ? -1 : 1));
    const others = await super.sort(files.filter((file) => !sharesState(file)));
    others.sort((one, other) => Number(isSlow(other)) - Number(isSlow(one)));
    return [...inTurn, ...others];
  }
}
