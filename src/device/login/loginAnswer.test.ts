import { expect, it } from 'vitest';
import { readLoginAnswer } from './loginAnswer';

const title = 'Login Failure';
const invalid = { title, message: 'Login invalid', reason: 'Invalid Response' };

it.each([
  ['', 200, { message: 'Login Failure' }],
  ['[{"ERROR_MESSAGE": "Bad captcha"}]', 200, { title, message: 'Bad captcha' }],
  ['[{"ERROR_MESSAGE": "Locked", "STATUS": "SUCCESS"}]', 200, { title, message: 'Locked' }],
  ['[{"ERROR_JSON": {"STATUS": "INACTIVE", "MESSAGE": "Ask"}}]', 200, { title, message: 'Ask' }],
  ['[{"ERROR_JSON": {"STATUS": "EXPIRED"}, "LAST": "SUCCESS"}]', 200, 'OTHER_STEP'],
  ['[{"STATUS": "SUCCESS"}]', 200, 'SUCCESS'],
  ['{"user": {"results": ["SUCCESS"]}}', 200, 'SUCCESS'],
  ['[{"STATUS": "SUCCESS"}]', 500, invalid],
  ['[{"STATUS": "UNSUCCESSFUL"}]', 200, invalid],
  ['<html>SUCCESS</html>', 200, invalid],
  ['null', 200, invalid],
])('reads %s with status %i', (text, status, outcome) => {
  expect(readLoginAnswer(text, status)).toEqual(outcome);
});
