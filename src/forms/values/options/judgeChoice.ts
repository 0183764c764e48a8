import { isNumber } from '#core/values/kinds';
import {
  type CheckRules,
  checkMessage,
  judge,
  judgedText,
  judgeWithMessage,
  rulesWith,
  type Verdict,
} from '../../checks/judge';
import { entriesOf, findOption, isNoChoice, type Option, optionOfWords } from './optionList';

interface ChoiceKind {
  /** Without a message of its own a kind shows that of the check which failed. */
  messageKey?: string;
  accepts(options: readonly Option[], first: unknown, rules: CheckRules): boolean;
}

const isOffered: ChoiceKind['accepts'] = (options, first) => Boolean(findOption(options, first));

const isLabel: ChoiceKind['accepts'] = (options, first) => Boolean(optionOfWords(options, first));

const kinds: Record<string, ChoiceKind | undefined> = {
  COMBO: {
    messageKey: 'ERR_MANDATORY_COMBOBOX',
    accepts: (options, first, rules) =>
      rules.allowBlank !== false || isOffered(options, first, rules),
  },
  ICONCOMBO: { messageKey: 'ERR_VALID_SELECT', accepts: isOffered },
  AUTO_SUGGEST: { messageKey: 'ERR_VALID_SELECT', accepts: isLabel },
  ITEMSELECTOR: { messageKey: 'ERR_VALID_SELECT', accepts: () => true },
  CHECKBOX_GROUP: { messageKey: 'ERROR_ATLEAST_ONE_SELECT', accepts: isOffered },
};

/** Judges a choice by the rule of its item type. A list is judged by its first entry. */
export function judgeChoice(
  stored: unknown,
  options: readonly Option[],
  rules: CheckRules,
): Verdict {
  const { messageKey, accepts } = kinds[rules.itemType ?? ''] ?? { accepts: isOffered };
  // The number 0 would count as empty, though it can be a key.
  const entries = entriesOf(stored).map((entry) => (isNumber(entry) ? String(entry) : entry));
  const value = isNoChoice(stored, options) ? '' : entries;
  const ownRules = rulesWith(rules, {
    ownFault: () => (accepts(options, entries[0], rules) ? undefined : ''),
    // The select entry counts as empty, but the form's handler gets its key, as it does when the value is stored.
    handleValidateEvent: (text) => rules.handleValidateEvent?.(text || judgedText(stored)),
  });
  return messageKey ? judgeWithMessage(value, ownRules, messageKey) : judge(value, ownRules);
}

/**
 * Judges a choice for which it is enough that one entry is offered, and an optional one may be anything. The message
 * about one that isn't offered may have a name of its own for the field.
 */
export function judgeListedChoice(
  stored: unknown,
  options: readonly Option[],
  rules: CheckRules,
  choiceLabel = rules.elemLabel,
): Verdict {
  const entries = entriesOf(stored);
  const mayBeUnknown = rules.allowBlank !== false && rules.itemType !== 'MUL_SEL_COMBO';
  const isAccepted = mayBeUnknown || entries.some((entry) => findOption(options, entry));
  const key = 'ERR_MANDATORY_SELECT';
  const ownFault = () => (isAccepted ? undefined : checkMessage(key, choiceLabel) || key);
  const value = isNoChoice(stored, options) ? '' : entries.map(String);
  return judge(value, rulesWith(rules, { ownFault }));
}

/** An auto-suggest stores a label, which view mode shows as it is. A selector shows the keys it knows. */
const freeInViewMode = ['AUTO_SUGGEST', 'ITEMSELECTOR'];

/** Judges a choice in view mode. A key that is not offered fails without a message. */
export function judgeShownChoice(
  stored: unknown,
  options: readonly Option[],
  rules: CheckRules,
): Verdict {
  const entries = entriesOf(stored).map(String);
  const isShown =
    freeInViewMode.includes(rules.itemType ?? '') ||
    isNoChoice(stored, options) ||
    entries.every((entry) => findOption(options, entry));
  return judge(entries, rulesWith(rules, { ownFault: () => (isShown ? undefined : '') }));
}
