import { randomUUID } from 'node:crypto';
import type { SampleRequest } from './request';

export interface Session {
  csrfToken: string;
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

  /** Gives the new session's cookie. */
  start(): string {
    const id = randomUUID();
    this.#open.set(id, { csrfToken: randomUUID() });
    return `JSESSIONID=${id}`;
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
}
