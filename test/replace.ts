import { onTestFinished } from 'vitest';

/** Replaces a member of an object for the rest of the test. */
export function replace<Holder extends object, Name extends keyof Holder>(
  holder: Holder,
  name: Name,
  member: Holder[Name],
): void {
  const hadMember = Object.hasOwn(holder, name);
  const former = holder[name];
  holder[name] = member;
  onTestFinished(() => {
    if (hadMember) holder[name] = former;
    else delete holder[name];
  });
}
