import { LOGGER } from '#core/log/logger';
import { encode } from '#core/values/encoding';
import { isFunction } from '#core/values/kinds';
import { answerOf } from '../container/answerOf';
import type { FileEntry, FileWriter } from '../container/container';
import { local } from '../facades/storage/webStorage';
import { appFolder, openFile } from '../files/appFiles';
import { setting } from '../settings/settings';
import { type LogCode, logText } from './logCodes';

const fileName = 'VarnelLog.txt';
const createdKey = 'logCreatedDate';
const longestWait = 500;

let file: FileEntry | undefined;
let lastTask: Promise<unknown> = Promise.resolve();

/**
 * Overlapping writes would destroy each other, so all operations on the file run one after the
 * other.
 */
function inTurn<T>(task: () => Promise<T>): Promise<T | undefined> {
  const result = lastTask.then(task).catch((error) => {
    LOGGER.error('The log file could not be used', error);
    return undefined;
  });
  lastTask = result;
  return result;
}

/** A login continues in this callback, so it runs even if the log fails. */
function afterwards(task: Promise<unknown>, done?: () => void): void {
  if (!isFunction(done)) return;
  const waited = new Promise((resolve) => setTimeout(resolve, longestWait));
  Promise.race([task, waited]).then(() => done());
}

/** Opens the log of this phone, or starts a new one if it is too old. */
export function loadVarnelFileLogObj(done?: () => void): void {
  afterwards(
    inTurn(() => open(isExpired())),
    done,
  );
}

/** Adds a line to the log. If no log is open, only the callback runs. */
export function logToFile(
  message: string,
  code: LogCode | '' = '',
  parameters: unknown[] = [],
  done?: () => void,
): void {
  const line = lineFor(message, code, parameters);
  afterwards(
    inTurn(() => append(line)),
    done,
  );
}

export function readLogFile(callback: (text: string) => void): void {
  inTurn(async () => {
    const opened = file;
    return opened && (await answerOf<File>((ok, fail) => opened.file(ok, fail))).text();
  }).then((text = '') => callback(text));
}

/** Deletes the log, and starts a new one. */
export function deleteLogFile(): void {
  inTurn(async () => file && open(true));
}

/** Returns where the phone stores the log, so that a mail can include it. */
export const logFileAddress = (): string | undefined => file?.address;

function isExpired(): boolean {
  const created = Number(local.getItem(createdKey));
  const minutes = Math.floor((Date.now() - created) / 60_000);
  return !created || minutes > Number.parseInt(setting('log-lifetime-minutes'), 10);
}

async function open(anew: boolean): Promise<void> {
  file = await findFile();
  if (anew) {
    const old = file;
    await answerOf<void>((ok, fail) => old.remove(ok, fail));
    local.setItem({ key: createdKey, value: Date.now() });
    file = await findFile();
  }
  await append(lineFor('', 'APP_STARTED', []));
  if (anew) await append(lineFor('Logs Cleared', '', []));
}

const findFile = () => openFile(appFolder(), fileName);

const lineFor = (message: string, code: LogCode | '', parameters: unknown[]) =>
  `${logText(code, parameters)} : ${encode(message)} [${new Date()}]\n`;

/** The user or the phone may have deleted the file meanwhile, and then a new one takes its place. */
async function append(line: string): Promise<void> {
  if (!file) return;
  try {
    await write(file, line);
  } catch {
    file = await findFile();
    await write(file, line);
  }
}

async function write(opened: FileEntry, line: string): Promise<void> {
  const writer = await answerOf<FileWriter>((ok, fail) => opened.createWriter(ok, fail));
  writer.seek(writer.length);
  await answerOf<void>((ok, fail) => writer.write(line, ok, fail));
}
