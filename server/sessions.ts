import { randomUUID } from 'node:crypto';
import type { SampleRequest } from './request';

export interface Session {
  csrfToken: string;
  isSignedOn: boolean;
  /** The result of the sum that the visitor saw last. */
  captchaResult?: string;
  /** The page and the server seal with it what they send each other. */
  sealingKey?: Buffer;
}

const idOf = ({ headers }: SampleRequest) =>
  /(?:^|; *)JSESSIONID=([^;]*)/.exec(headers.cookie ?? '')?.[1] ?? '';

export class Sessions {
  readonly #open = new Map<string, Session>();
  readonly #codes = new Set<string>();
  #codeCount = 0;

  /** A sign-on code, with which the app starts one session. */
  issueCode(): string {
    this.#codeCount += 1;
    const code = `SAMPLE-CODE-${this.#codeCount}`;
    this.#codes.add(code);
    return code;
  }

  hasCode(code = ''): boolean {
    return this.#codes.has(code);
  }

  spendCode(code = ''): boolean {
    return this.#codes.delete(code);
  }

  /** Signs a user on and gives the new session's cookie. */
  start(): string {
    return this.#add({ csrfToken: randomUUID(), isSignedOn: true }).cookie;
  }

  /** A visitor has a session before the sign-on, too. There is a cookie when it is new. */
  visit(request: SampleRequest): { session: Session; cookie?: string } {
    const session = this.find(request);
    return session ? { session } : this.#add({ csrfToken: randomUUID(), isSignedOn: false });
  }

  isSignedOn(request: SampleRequest): boolean {
    return this.find(request)?.isSignedOn === true;
  }

  find(request: SampleRequest): Session | undefined {
    return this.#open.get(idOf(request));
  }

  end(request: SampleRequest): void {
    this.#open.delete(idOf(request));
  }

  endAll(): void {
    this.#open.clear();
  }

  #add(session: Session) {
    const id = randomUUID();
    this.#open.set(id, session);
    return { session, cookie: `JSESSIONID=${id}` };
  }
}
