import { BaseSequencer, type TestSpecification } from 'vitest/node';

const isSuite = ({ moduleId }: TestSpecification) => moduleId.includes('/test/suites/');

/** Vitest starts with the largest files, but those of the shared suites are short and take the longest. */
export class SuitesFirst extends BaseSequencer {
  override async sort(files: TestSpecification[]): Promise<TestSpecification[]> {
    const sorted = await super.sort(files);
    return [...sorted.filter(isSuite), ...sorted.filter((file) => !isSuite(file))];
  }
}
