/*
 * Checks the actions configured for a widget event and passes their parameters to the page's
 * launch service. `APILauncher` validates the id and type, `runEntries` the list, and `runEntry`
 * each entry. What fails a check is logged and not thrown, so the entries after a bad one still
 * run.
 */
import { LOGGER } from '../log/logger';
import { needs } from '../needs';
import { vq } from '../root';
import { isArray, isEmpty, isObject, isString } from '../values/kinds';

declare global {
  interface VqRoot {
    APILauncher: typeof APILauncher;
  }
}

/** Describes what a widget's metadata configures for one of its events. */
export interface EventEntry {
  action?: string;
  fieldMap?: object;
  apiParams?: object;
}

const launchingType = 'WIDGET';
/**
 * All four types pass the check, but only WIDGET runs entries. The others return undefined without
 * a log line.
 */
const acceptedTypes = [launchingType, 'FORM', 'WORKSPACE', 'LAYOUT'];

/** Runs the actions of a widget event. Returns false when the event's widget is unknown. */
export function APILauncher(
  configId: string,
  configType: string = launchingType,
  entries?: EventEntry[],
): false | undefined {
  if (!isString(configId) || isEmpty(configId)) {
    return refuse(
      `Invalid parameter configId on APILauncher. Expected 'String' but found ${typeof configId}`,
    );
  }
  // The default type covers only undefined, so null or a number arrives here. The check must come
  // before `toUpperCase`, which a number does not have.
  if (!isString(configType)) {
    return refuse(
      `Invalid parameter configType on APILauncher. Expected 'String' but found ${typeof configType}`,
    );
  }
  const type = configType.toUpperCase();
  if (!acceptedTypes.includes(type)) {
    return refuse(`unsuported value on configType ${configType} Please refer API Documentation.`);
  }
  // Faults in the entries do not change the answer: false speaks only of the id and type.
  if (type === launchingType) runEntries(entries);
  return undefined;
}

function refuse(reason: string): false {
  LOGGER.error(reason);
  return false;
}

function runEntries(entries: EventEntry[] | undefined): void {
  if (!isArray(entries) || isEmpty(entries)) {
    LOGGER.error('unsuported FW Events configured. Please refer API Documentation.');
    return;
  }
  for (const entry of entries) runEntry(entry);
}

function runEntry(entry: EventEntry): void {
  if (!isObject(entry)) {
    LOGGER.error(`Invalid event entry on APILauncher. Expected 'Object' but found ${typeof entry}`);
    return;
  }
  // The defaults are written into the caller's own entry and stay there after the run. `||=` also
  // replaces an empty action, while `??=` replaces only null and undefined.
  entry.action ||= 'VARNEL_LAUNCH';
  entry.fieldMap ??= {};
  // `String` lets an action of another type reach the error below instead of throwing.
  // 'varnel_launch' is accepted too.
  if (String(entry.action).toUpperCase() !== 'VARNEL_LAUNCH') {
    LOGGER.error(
      "Invalid / unsported ACTION on API Launcher params. Try 'VARNEL_LAUNCH' / Please refer API Documentation.",
    );
  } else if (!isObject(entry.apiParams)) {
    LOGGER.error(
      `Invalid Parameter on VARNEL_LAUNCH params. Expected 'Object' but found ${typeof entry.apiParams}`,
    );
  } else if (!needs.launch(entry.apiParams)) {
    // Information and not an error, since a page may do without a launch service.
    LOGGER.info('Launch skipped: this page has no launch service.');
  }
}

vq.APILauncher = APILauncher;
