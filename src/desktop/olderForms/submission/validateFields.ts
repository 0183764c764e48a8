import { runSafely } from '#core/log/runSafely';
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { format } from '#core/values/format';
import { isBoolean } from '#core/values/kinds';
import { byId } from '../../toolkit/base/componentTable';
import type { Field } from '../../toolkit/fields/field';
import { formOfValues } from '../../toolkit/forms/form';
import { blankMessage, type MemberKind } from '../base/memberTexts';

/** The members that the checks read. */
interface Member extends Field {
  required?: boolean;
  plainLabel: string;
  maxLength?: number;
  integrallength?: number;
  decimallength?: number;
  checkAmountInsideMaxLength?(text: string): boolean | 'invalid';
  changeFunction?(member: Member): unknown;
  submittable?: boolean;
  isSearching?: boolean;
}

/** Returns true for a valid value, and else the message, or false if the field has set its own. */
type Check = (member: Member, value: string) => true | false | string;

const requires =
  (kind: MemberKind): Check =>
  (member, value) =>
    !member.required || value.trim() !== '' || blankMessage(kind, member.plainLabel, member);

const ownText = (member: Member) => String(member.getValue() ?? '');

const checks: Record<string, Check[] | undefined> = {
  'quorvel-combobox': [requires('comboBox')],
  'quorvel-textfield': [requires('text')],
  'quorvel-datefield': [requires('date')],
  'quorvel-amountfield': [
    (member) => requires('amount')(member, ownText(member)),
    (member) => {
      const text = ownText(member);
      const fits = !text || (member.checkAmountInsideMaxLength?.(text) ?? true);
      // The field itself has marked a text that is no amount.
      if (fits === 'invalid') return false;
      const tooLong = frameworkText(
        'ERR_MAXLENGTH_EXCEED_AMOUNT',
        '{0}: at most {1} and {2} digits',
      );
      return (
        fits || format(tooLong, member.plainLabel, member.integrallength, member.decimallength)
      );
    },
  ],
  'quorvel-lookup': [
    requires('lookup'),
    (member, value) => {
      if (!value.trim() || !member.changeFunction) return true;
      const answer = member.changeFunction(member);
      return isBoolean(answer) || String(answer ?? '');
    },
  ],
  'quorvel-editablelookup': [
    ({ submittable, isSearching }) => submittable === true && !isSearching,
    (member) => {
      const isMissing = member.required && ownText(member).trim() === '';
      if (isMissing) member.markInvalid();
      return !isMissing;
    },
  ],
  'quorvel-textarea': [
    (member, value) =>
      !member.required || value !== '' || blankMessage('textArea', member.plainLabel, member),
    (member, value) => {
      const maxLength = member.maxLength ?? Number.POSITIVE_INFINITY;
      const tooLong = frameworkText('ERR_MAXLENGTH_EXCEED', '{0}: at most {1}');
      return (
        !member.required ||
        value.length <= maxLength ||
        format(tooLong, member.plainLabel, maxLength)
      );
    },
  ],
};

/** Runs all checks of a field, and marks it with their message. */
function isGood(member: Member, value: string): boolean {
  let areGood = true;
  runSafely(() => {
    for (const check of checks[member.getXType()] ?? []) {
      const verdict = check(member, value);
      if (verdict === true) continue;
      areGood = false;
      if (verdict !== false) member.markInvalid(verdict);
    }
  });
  return areGood;
}

/** Checks the values of an older form, which are given by name. In the mode "SWP" hidden fields are checked, too. */
export function validateFields(values: Record<string, unknown>, mode?: string): boolean {
  const panel = formOfValues(values)?.container;
  // Another form on the page may have fields of the same ids.
  const find = (id: string) => (panel ? panel.find('id', id)[0] : byId(id));
  const results = Object.entries(values).map(([name, value]) => {
    const member = (find(name) ?? find(`DATE_${name}`)) as Member | undefined;
    const isShown = mode === 'SWP' || (member?.rendered && !member.hidden);
    return !member || !isShown || isGood(member, String(value ?? ''));
  });
  return results.every(Boolean);
}

publish('vq.formelement.validateFields', validateFields);
