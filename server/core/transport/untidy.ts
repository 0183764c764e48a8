import { isRecord, type VariationName, variations } from './variations';

/** These members hold JSON for rules of the app, which compare it with values of the user. */
const untouched = ['jsonConf', 'z5'];

/** A member may hold another record as JSON text. */
function recordIn(text: string): unknown {
  if (!/^[[{]/.test(text)) return undefined;
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}

/** Collects the members of all records in lists, by the name of the list. */
function noteMembers(value: unknown, name: string, members: Map<string, Set<string>>): void {
  if (Array.isArray(value)) {
    const known = members.get(name) ?? new Set();
    members.set(name, known);
    for (const one of value) {
      if (isRecord(one)) for (const member of Object.keys(one)) known.add(member);
      noteMembers(one, name, members);
    }
  } else if (isRecord(value)) {
    for (const [member, inner] of Object.entries(value)) noteMembers(inner, member, members);
  } else if (typeof value === 'string') {
    const inner = recordIn(value);
    if (inner) noteMembers(inner, name, members);
  }
}

/** Returns the answer with these variations. */
export function untidy(answer: object, names: readonly VariationName[]): object {
  const plain = JSON.parse(JSON.stringify(answer));
  const members = new Map<string, Set<string>>();
  noteMembers(plain, '', members);
  const membersOf = (name: string) => [...(members.get(name) ?? [])];

  const vary = (value: unknown, name: string): unknown => {
    if (untouched.includes(name)) return value;
    const record = typeof value === 'string' ? recordIn(value) : undefined;
    if (record) return JSON.stringify(vary(record, name));
    const varied = names.reduce((given, one) => variations[one](given, name, membersOf), value);
    if (Array.isArray(varied)) return varied.map((one) => vary(one, name));
    if (!isRecord(varied)) return varied;
    return Object.fromEntries(
      Object.entries(varied).map(([member, one]) => [member, vary(one, member)]),
    );
  };
  return vary(plain, '') as object;
}
