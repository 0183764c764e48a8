import { type CheckRules, judge, rulesWith, type Verdict } from '../checks/judge';

/** A list of files has neither a length nor a pattern, so it can only be missing. */
export const judgeFiles = (fileNames: string[], rules: CheckRules): Verdict =>
  judge(fileNames, rulesWith(rules, { dataType: '', minLength: '', maxLength: '' }));
