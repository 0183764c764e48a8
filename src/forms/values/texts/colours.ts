import { type CheckRules, checkMessage, judge, rulesWith, type Verdict } from '../../checks/judge';

/** Returns the six capital digits of a colour that has three or six, with or without "#". */
export function readColour(value: unknown): string | undefined {
  const [, digits] = /^\s*#?([\da-f]{3}|[\da-f]{6})\s*$/i.exec(String(value ?? '')) ?? [];
  return (digits?.length === 3 ? digits.replace(/./g, '$&$&') : digits)?.toUpperCase();
}

/** Returns a colour as a binding stores it, with or without "#". Any other text stays as it is. */
export function colourText(value: unknown, prefix: '#' | '' = '#'): string {
  const digits = readColour(value);
  return digits ? prefix + digits : String(value ?? '');
}

/** A text that is no colour fails. Not every server has a message for that. */
export function judgeColour(value: unknown, rules: CheckRules): Verdict {
  const message = () =>
    checkMessage('ERR_INVALID_COLOR', rules.elemLabel) || 'Enter a colour such as #1A7F4B.';
  const ownFault = (text: string) => (readColour(text) ? undefined : message());
  return judge(value, rulesWith(rules, { ownFault }));
}
