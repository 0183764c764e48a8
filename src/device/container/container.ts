import { ownGlobal } from '#core/values/ownGlobal';
export type Ok<T = void> = (answer: T) => void;
export type Fail = (error: unknown) => void;

export type LifeEvent =
  | 'deviceready'
  | 'pause'
  | 'resume'
  | 'online'
  | 'offline'
  | 'backbutton'
  | 'menubutton'
  | 'searchbutton';

/**
 * All that the phone offers. Members marked with "?" may be missing, so callers test for them. Each
 * call has one answer, which comes after the call has returned. Only listeners, whose names begin
 * with "on", are called each time. If there is no answer within 5 seconds, the app goes on as if the
 * call had failed. A transaction has 10 seconds, and whatever writes a file or asks the server has
 * 60. Where the user is busy, in windows, dialogs and the camera, there is no limit. If the user
 * leaves them without a choice, the call fails, unless its answer can say so.
 */
export interface Container {
  /**
   * Registers a listener for the app's life. The app has several pages, and each needs 'deviceready'
   * anew. A late listener for it runs at once. The phone leaves 'backbutton' to the app, which then
   * goes back one step, asks something or calls `exitApp`.
   */
  on(event: LifeEvent, run: () => void): void;
  /** The address of the folder with the app's pages, ending in "/". */
  pageRoot: string;
  exitApp?(): void;
  device?: Device;
  /**
   * On Android, nobody can sign on without it. Any text that stays the same on this phone will do,
   * such as `device.uuid`.
   */
  uniqueId?(ok: Ok<string>, fail: Fail): void;
  app?: {
    version(ok: Ok<string>): void;
    name(ok: Ok<string>): void;
    packageName(ok: Ok<string>): void;
  };
  connectionType?(): ConnectionType;
  dialogs?: Dialogs;
  /**
   * Opens a window over the app, with either target. A server's script may pass an address that is
   * relative to the app's page. The pages of the window share the cookies of the app's web
   * view and may lie in the package, but its session storage is empty at first. The options are
   * pairs such as "location=yes,hidden=yes". A window with "hidden=yes" only shows after `show`. The
   * other names are those of bars: "location", "toolbar", "navigationbuttons" and "scrollbars". The
   * phone decides about bars that aren't named, and ignores names that it doesn't know. Even without
   * any bar, the user needs a way out, such as the phone's back key. What a window can't show, such as
   * a PDF, it passes to a viewer. It fetches the file itself, with the web view's cookies, and passes
   * on the file, not its address.
   *
   * The app's page keeps running behind a window, timers included. The window stays open if that page
   * reloads, and when it closes, the page gets 'focus' or 'visibilitychange'.
   */
  openBrowser?(address: string, target: '_self' | '_blank', options: string): BrowserWindow;
  /** `show` opens the app's page in the phone's settings, with what `store` has kept by these names. */
  appPreferences?: {
    store(ok: Ok, fail: Fail, name: PreferenceName, value: string): void;
    show(ok?: Ok, fail?: Fail): void;
  };
  /** Deletes the web view's cookies. Pinned requests share them, so both kinds do the same. */
  clearCookies?(ok: Ok, fail: Fail, kind: '' | 'native'): void;
  mail?: {
    canSend(ok: Ok<boolean>): void;
    /** After 'sent' the app deletes its log, so that has to be certain. */
    open(mail: Mail, closed: Ok<'sent' | 'cancelled' | undefined>): void;
  };
  /** Prints the content of a page's body. Relative addresses in it begin at `pageRoot`. */
  print?(markup: string, documentName: string): void;
  /** Prints the page at this address, which is loaded with the cookies of the app's web view. */
  printPage?(address: string, documentName: string): void;
  files?: Files;
  /**
   * Opens the file at this address in a viewer. Servers often send a general type, such as
   * "application/octet-stream", and then the ending of the file's name counts. If no viewer can show
   * the file, the phone tells the user, and the app stays silent.
   */
  openDocument?(address: string, contentType: string, ok: Ok, fail: Fail): void;
  /**
   * Calls back with the address of the picture, a JPEG file that `files.resolve` opens and whose name
   * ends in ".jpg".
   */
  camera?: { getPicture(ok: Ok<string>, fail: Fail, options: CameraOptions): void };
  sqlite?: { open(options: SqlDatabaseOptions): SqlDatabase };
  push?: {
    requestPermission(): void;
    /**
     * The token of this phone, which may come late, as while the user is asked for permission. It
     * reaches the server at the next sign-on.
     */
    getToken(ok: Ok<string>, fail: Fail): void;
    onTokenRefresh(ok: Ok<string>, fail: Fail): void;
    onNotificationOpen(ok: Ok<PushNotification>, fail: Fail): void;
  };
  sms?: {
    /** The options come from server scripts, and the phone may ignore them. */
    send(number: string, message: string, options: object, ok: Ok<unknown>, fail: Fail): void;
    startWatch(ok: Ok, fail: Fail): void;
    /** The document event of a message that arrives. Its `data.body` is the text. */
    arrivalEvent: string;
  };
  iosFingerprint?: {
    /** The error has a text for the user in `localizedDescription`. */
    isAvailable(ok: Ok<unknown>, fail: Fail): void;
    verify(message: string, ok: Ok<unknown>, fail: Fail): void;
    /** With the button, the user enters the phone's passcode instead. That also calls `ok`. */
    verifyWithFallback(message: string, button: string, ok: Ok<unknown>, fail: Fail): void;
  };
  androidFingerprint?: {
    isAvailable(ok: Ok<FingerprintAvailability>, fail: Fail): void;
    /**
     * `clientId` is the name of the app's key in the key store, and `clientSecret` encrypts the token
     * of a successful check.
     */
    show(clientId: string, clientSecret: string, ok: Ok<FingerprintResult>, fail: Fail): void;
  };
  contacts?: {
    pick(ok: Ok<Contact>, fail: Fail): void;
    pickPhoneNumber(ok: Ok<string>, fail: Fail): void;
    create(contact: Contact, ok: Ok<Contact>, fail: Fail): void;
  };
  /** Calls back with the value of the chosen entry. */
  listPicker?: { show(options: PickerOptions, ok: Ok<string>, cancel: Ok): void };
  /** Reads a bar code. */
  scanner?: { scan(ok: Ok<{ text: string; cancelled?: boolean }>, fail: Fail): void };
  calendar?: Record<'create' | 'delete' | 'find', CalendarOperation> & {
    open?(date: unknown, ok: Ok<string>, fail: Fail): void;
  };
  /** The app's own plugin, which is published as `varnel.hybrid`. */
  hybrid?: Hybrid;
}

export type PreferenceName =
  | 'deviceID'
  | 'deviceModel'
  | 'deviceOS'
  | 'deviceManufacturer'
  | 'deviceResolution'
  | 'devicePlatform'
  | 'appName'
  | 'appVersion';

/** Any other value counts as a connection of an unknown kind. */
export type ConnectionType =
  'unknown' | 'ethernet' | 'wifi' | '2g' | '3g' | '4g' | 'cellular' | 'none';

export interface Device {
  /** The version of the native side. */
  container: string;
  model: string;
  /** The app compares this exactly. Only on 'Android' does it follow the back key. */
  platform: 'Android' | 'iOS' | 'browser';
  /** It stays the same, since the app locks with it what it keeps on the phone. */
  uuid: string;
  /** The version of the operating system, such as "14". */
  version: string;
  manufacturer: string;
}

/** Callers may add options that only some phones support. */
export interface CameraOptions {
  /** Between 0 and 100. */
  quality?: number;
  targetWidth?: number;
  targetHeight?: number;
  /** Turns a picture upright if the phone was held sideways. */
  correctOrientation?: boolean;
  sourceType?: 'camera' | 'gallery';
  /** The form in which the answer refers to the picture. */
  destinationType?: 'address';
}

/**
 * The buttons are numbered from 1, and 0 means dismissed. The text is never missing. While a dialog is
 * open, it keeps the back key to itself. A dialog that is called while a window closes or another dialog
 * is open waits, and then appears.
 */
export interface Dialogs {
  confirm(message: string, ok: Ok<number>, title: string, buttons: string[]): void;
  prompt(
    message: string,
    ok: (button: number, text: string) => void,
    title: string,
    buttons: string[],
    text: string,
  ): void;
}

export interface Files {
  /** On iOS, files for the viewer and the mail are here. The address ends in "/". */
  dataDirectory: string;
  /** On Android, files for the viewer and the mail are here. The address ends in "/". */
  externalCacheDirectory: string;
  /** Finds a folder if the address ends in "/", and otherwise a file. */
  resolve(address: string, ok: Ok<FileEntry | Directory>, fail: Fail): void;
  /**
   * Turns an address from `fileChooser` into one that `resolve` opens, or returns it as it is. Without
   * this member, no chosen file arrives.
   */
  resolveNativePath?(contentAddress: string, ok: Ok<string>, fail: Fail): void;
}

export interface FileEntry {
  /** `openDocument` and the mail get this address. */
  address: string;
  /** The file has its real name, since only certain endings can be uploaded. */
  file(ok: Ok<File>, fail: Fail): void;
  createWriter(ok: Ok<FileWriter>, fail: Fail): void;
  remove(ok: Ok, fail: Fail): void;
}

/** Writes begin at the start of the file, and each goes on after the one before. */
export interface FileWriter {
  /** The size of the file in bytes. */
  length: number;
  /** Lets the next write begin after this many bytes. */
  seek(to: number): void;
  write(content: string | Blob, done: Ok, fail: Fail): void;
  /** Removes the file's content. Writing alone would keep whatever is after its end. */
  empty(done: Ok, fail: Fail): void;
}

export interface Directory {
  /** With `create`, a missing file is made. One that is there keeps its content. */
  getFile(name: string, create: boolean, ok: Ok<FileEntry>, fail: Fail): void;
}

export interface SqlDatabaseOptions {
  name: string;
  /** A hint that the phone may ignore. */
  location: string | number;
  /** Selects one of Android's database implementations. */
  androidImplementation?: number;
  androidLockWorkaround?: boolean;
}

/**
 * Transactions run in the order of the calls. If a statement without `fail` fails, its transaction
 * is undone, and so is one whose page has gone. The callbacks of a statement may add others.
 */
export interface SqlDatabase {
  transaction(body: (transaction: SqlTransaction) => void, fail?: Fail, done?: Ok): void;
  close(): void;
}

export interface SqlTransaction {
  executeSql(
    statement: string,
    values: unknown[],
    ok?: (transaction: SqlTransaction, result: SqlResult) => void,
    fail?: (transaction: SqlTransaction, error: unknown) => void,
  ): void;
}

export interface SqlResult {
  rows: { length: number; item(position: number): Record<string, unknown> };
}

/** The body is plain text. */
export interface Mail {
  to: string;
  /** The addresses of files. */
  attachments: string[];
  subject: string;
  body: string;
}

export interface FingerprintAvailability {
  isAvailable: boolean;
  hasEnrolledFingerprints: boolean;
}

/** One of the two is set if the user has passed the check. */
export interface FingerprintResult {
  withFingerprint?: unknown;
  withPassword?: unknown;
}

export interface Contact {
  displayName?: string;
  firstName?: string;
  lastName?: string;
  workNumber?: string;
  mobileNumber?: string;
  homeNumber?: string;
}

/** A list from which the user chooses one entry. */
export interface PickerOptions {
  title: string;
  items: { text: string; value: string }[];
  selectedValue?: string;
  doneButtonLabel?: string;
  cancelButtonLabel?: string;
}

/**
 * The times are JavaScript dates. `delete` and `find` apply to all entries that match, and a value that
 * is missing matches any. `find` calls back with a list of
 * them, whose form is up to the phone, since only a server's scripts read it.
 */
export type CalendarOperation = (
  title: string,
  location: string,
  notes: string,
  start: unknown,
  end: unknown,
  ok: Ok<unknown>,
  fail: Fail,
) => void;

/**
 * Why the server wasn't reached: its certificate isn't the expected one, or there is no connection.
 * Details may follow the second text.
 */
export type ConnectionProblem = 'CONNECTION_NOT_SECURE' | `CONNECTION_FAILED${string}`;

/** A message of the server that the phone has shown to the user. */
export interface PushNotification {
  alert?: string;
  sound?: string;
  badge?: string | number;
}

/** A tap runs what `pushInit().on` has got under the name in `callback`, with the message's data. */
interface PushButton {
  title: string;
  callback: string;
}

/** The buttons on notifications, by the notifications' categories. */
export interface PushActions {
  android: Record<string, (PushButton & { icon: string })[]>;
  /** Each category has up to three buttons, with the names "yes", "no" and "maybe". */
  ios: {
    categories: Record<
      string,
      Record<string, PushButton & { foreground: boolean; destructive: boolean }>
    >;
  };
}

export interface Hybrid {
  /** Each fingerprint has 40 or 64 hexadecimal digits, for SHA-1 or SHA-256, with small letters. */
  PinnedHTTPS: new (
    fingerprints: string[],
  ) => {
    /** Every status is an answer, and no redirect is followed. */
    request(
      options: PinnedRequest,
      done: (error?: ConnectionProblem, answer?: { statusCode: number; body: string }) => void,
    ): void;
  };
  /** The fingerprint is in pairs of digits, such as "0A 1B". Any text will do as the answer. */
  validateServer(
    ok: Ok<string>,
    fail: Ok<ConnectionProblem>,
    address: string,
    fingerprint: string,
  ): void;
  isRooted(ok: Ok<boolean>): void;
  pushInit(): {
    on(name: string, run: (...given: never[]) => void): void;
    /** Runs an action that the user has chosen before the sign-on. */
    actionPerformAfterLogin(name: string, result: unknown): void;
  };
  /** The phone keeps the buttons, since notifications also come while the app is closed. */
  setPushAction(actions: PushActions): void;
  /** Calls back with the addresses, joined by ",". Within an address, that is written as "%2C". */
  fileChooser(ok: Ok<string>, fail?: Fail): void;
}

export interface PinnedRequest {
  method: string;
  host: string;
  port: number;
  path: string;
  headers?: Record<string, string>;
  body: string;
  userAgent: string;
}

export interface BrowserWindow {
  /**
   * The events are those of the main page, and of no frame in it. 'loadstart' and then 'loadstop'
   * or 'loaderror' come once for each page. 'loaderror' means that the page could not be reached, or
   * that no window could open. A page with an error status has loaded, and one that another has
   * replaced meanwhile raises neither. 'exit' also follows the app's own `close`, even if no window
   * has opened. Its `url` may be empty.
   */
  on(
    event: 'loadstart' | 'loadstop' | 'loaderror' | 'exit',
    run: (event: { url: string }) => void,
  ): void;
  /**
   * The script sees the variables of the page. Calls back with a list that holds its value as it is,
   * and not as JSON text, or with `[null]` if the script has failed.
   */
  executeScript(script: { code: string }, ok?: Ok<unknown[]>): void;
  insertCSS(style: { code: string }, ok?: Ok): void;
  show(): void;
  /** This also holds for a window that is still opening. */
  close(): void;
}

declare global {
  /** The native part of the app sets this before the page's scripts run. */
  var vqContainer: Container | undefined;
}

/** In a browser, a script that runs before those of the page puts a stand-in here. No phone has to load it. */
export let container = ownGlobal('vqContainer') as Container;

export function standInForPhone(given: Container): void {
  container = given;
}
