import { isString } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';

/** Resolves the character references in an answer's message, which is plain text from then on. */
export function readMessage<Answer extends { message?: unknown }>(answer: Answer): Answer {
  if (isString(answer.message)) answer.message = htmlDecode(answer.message);
  return answer;
}
