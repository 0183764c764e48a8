import { createCipheriv, createDecipheriv } from 'node:crypto';
import type { Session } from '../sessions/sessions';
import type { Answer } from '../transport/answer';
import { type Fields, fieldsOf, type SampleRequest } from '../transport/request';

const algorithm = 'aes-128-cbc';

/** The app expects the key itself as initialisation vector. */
export function seal(text: string, key: Buffer): string {
  const cipher = createCipheriv(algorithm, key, key);
  return cipher.update(text, 'utf8', 'base64') + cipher.final('base64');
}

function open(sealed: string, key: Buffer): string {
  const decipher = createDecipheriv(algorithm, key, key);
  return decipher.update(sealed, 'hex', 'utf8') + decipher.final('utf8');
}

/** Returns nothing if the text was sealed with another key. One of its fields, `encrypted`, proves that it is right. */
function openFields(sealed: string, key: Buffer): Fields | undefined {
  try {
    const fields = fieldsOf(open(sealed, key));
    return fields.encrypted === 'true' ? fields : undefined;
  } catch {
    return undefined;
  }
}

/** Each page has a key of its own. A user who reloads the app often leaves many behind. */
const keysPerSession = 20;

/** Puts the key that was used last at the front, so that the session forgets the one that is unused for longest. */
export function keepKey(session: Session, key: Buffer): void {
  const others = (session.sealingKeys ?? []).filter((kept) => kept !== key);
  session.sealingKeys = [key, ...others].slice(0, keysPerSession);
}

/** All fields of a sealed request are in `data`. Other requests also have a field with this name. */
export function openRequest(request: SampleRequest, session?: Session): SampleRequest {
  const { data, ...others } = request.fields;
  if (!session || !data) return request;
  for (const sealingKey of session.sealingKeys ?? []) {
    const fields = openFields(data, sealingKey);
    if (!fields) continue;
    keepKey(session, sealingKey);
    return { ...request, fields: { ...others, ...fields }, sealingKey };
  }
  return request;
}

/** The login page may have exchanged a key, but only the answer to its login uses it. */
const isLogin = ({ path }: SampleRequest, { account }: Session) =>
  path === '/VAVIZU/oauth/authenticate' && !account;

/**
 * Seals the answer to a sealed request with the key that has opened it, and that to a login with the key that a page has
 * exchanged last.
 */
export function sealAnswer(answer: Answer, request: SampleRequest, session?: Session): Answer {
  if (!session || (answer.status ?? 200) !== 200) return answer;
  const key = request.sealingKey ?? (isLogin(request, session) && session.sealingKeys?.[0]);
  if (!key) return answer;
  const data = seal(String(answer.body), key);
  const body = JSON.stringify({ status: 'SUCCESS', data, statuscode: 200 });
  return { ...answer, type: 'application/json', body };
}
