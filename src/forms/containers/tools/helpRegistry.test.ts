import { expect, test } from 'vitest';
import { FCHR } from './helpRegistry';

test("an action's page goes before the form's, which serves all other actions", () => {
  expect(FCHR.getHelpFile('C', 'F', 'SAVE')).toBeNull();
  FCHR.registerHelpFile('C', 'F', 'form.htm');
  FCHR.registerHelpFile('C', 'F', 'SAVE', 'save.htm');
  const files = ['SAVE', 'SEND', undefined].map((action) => FCHR.getHelpFile('C', 'F', action));
  expect(files).toEqual(['save.htm', 'form.htm', 'form.htm']);

  FCHR.registerHelpFile('C', 'F', 'other.htm', '');
  expect(FCHR.getHelpFile('C', 'F')).toBe('other.htm');
});
