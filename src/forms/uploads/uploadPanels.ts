import { leaving } from '#core/leaving/leaving';
import { tellLostAnswer } from '#core/server/lostAnswer';
import { beginChange } from '#core/server/openChanges';
import { type DrawnItem, drawnInForm, isShown, type WalkedForm } from '../checks/formWalk';
import { mandatoryMessage } from '../checks/judge';
import type { FormField } from '../contract/field';
import type { UploadPanel } from '../contract/panels';
import type { FormWrapper } from '../contract/wrapper';
import { VFEC } from '../formEvents';
import type { FormManager } from '../manager/formManager';
import { lockFields } from '../submission/lockPart';
import type { FileEntry, NamedFile, UnsentFile } from './uploadAnswer';

export interface UploadSettings {
  /** True for a form that may go out without its mandatory files, such as a draft. */
  mayLackFiles?: boolean;
}

/** The text means that the form's panels have stored nothing. */
export type UploadResult = { FileData: FileEntry[] } | 'uploaded';

export const isUploadPanel = (field: FormField): field is UploadPanel => 'uploadFiles' in field;

const panelsAmong = (drawn: DrawnItem[]): UploadPanel[] =>
  [...new Set(drawn.map(({ field }) => field))].filter(isUploadPanel);

const panelsOf = (form: WalkedForm) => panelsAmong([...drawnInForm(form)]);

/**
 * This includes the panels of closed tabs. Otherwise the form would be sent without their files.
 */
const shownPanelsOf = (form: WalkedForm) => panelsOf(form).filter(isShown);

const hasWaiting = (panel: UploadPanel): boolean => panel.uploadReady().length > 0;

/**
 * Locks a form whose waiting files are to go out before it. A correction made meanwhile would be sent as far as it had
 * come. The panels stay, since removing its files is how the user ends an upload.
 */
export function lockForUpload(form: FormManager): () => void {
  if (!hasWaitingFiles(form)) return () => {};
  const kept = panelsOf(form).flatMap((panel) => (panel.getComponentDOM?.() as Element) ?? []);
  return lockFields(form, kept);
}

export const hasWaitingFiles = (form: WalkedForm): boolean => shownPanelsOf(form).some(hasWaiting);

const isMandatory = (panel: UploadPanel): boolean =>
  panel.allowBlank === false && !panel.isDisabled?.();

/** Returns whether a panel has a waiting or a stored file. */
const hasFile = (panel: UploadPanel): boolean => panel.fileUploadedFlag || hasWaiting(panel);

function checkPanel(panel: UploadPanel): boolean {
  if (!isMandatory(panel)) return true;
  const isFilled = hasFile(panel);
  if (isFilled) panel.clearInvalid();
  else panel.markInvalid(panel.missingFileText ?? mandatoryMessage(panel.elemLabel));
  return isFilled;
}

/** Marks each mandatory panel without a file. */
export const checkUploadPanels = (panels: UploadPanel[]): boolean =>
  panels.map(checkPanel).every(Boolean);

/** The panels of closed tabs don't count here. */
function checkedPanelsOf(form: WalkedForm): UploadPanel[] {
  const inSight = [...drawnInForm(form)].filter(({ field, isShut }) => !isShut && isShown(field));
  return panelsAmong(inSight);
}

export const isUploadPanelValid = (form: WalkedForm): boolean =>
  checkUploadPanels(checkedPanelsOf(form));

/**
 * Call this before the files of a form go out. The returned function tells whether the form may follow them: the user may
 * have removed a mandatory one in the meantime. Where one was missing from the start, whoever sends the form can do without.
 */
export function keepMandatoryFiles(form: WalkedForm): () => boolean {
  const wasComplete = checkedPanelsOf(form).filter(isMandatory).every(hasFile);
  return () => !wasComplete || isUploadPanelValid(form);
}

export function resetUploadPanel(form: WalkedForm): void {
  for (const panel of panelsOf(form)) panel.resetUploadPanel();
}

/**
 * Counts files, because one binding sends a request for each panel, and another for each file. The
 * files of a panel are counted only before it sends them, since a handler for an earlier panel may
 * have changed them.
 */
function sendAll(
  panels: UploadPanel[],
  done: (left: UnsentFile<NamedFile>[], entries: FileEntry[]) => void,
): void {
  const total = panels.reduce((sum, panel) => sum + panel.uploadReady().length, 0);
  const left: UnsentFile<NamedFile>[] = [];
  const entries: FileEntry[] = [];
  let open = 0;
  let isStarting = true;
  const endWhenAnswered = () => {
    if (open === 0 && !isStarting) done(left, entries);
  };
  for (const [index, panel] of panels.entries()) {
    const count = panel.uploadReady().length;
    if (count === 0) continue;
    open += count;
    const report: Parameters<UploadPanel['uploadFiles']>[0] = ({ stored, unsent }) => {
      open -= stored.length + unsent.length;
      left.push(...unsent);
      entries.push(...stored.map(({ entry }) => entry));
      endWhenAnswered();
    };
    panel.uploadFiles(report, index + 1, total);
  }
  isStarting = false;
  endWhenAnswered();
}

interface UploadingForm
  extends WalkedForm,
    Pick<FormManager, 'hasEnded'>,
    Partial<Pick<FormManager, 'uploadIsChange' | 'runFormHandler'>> {
  wrapper?: Pick<FormWrapper, 'showUpload'>;
}

/** Locks a form whose upload is itself the change. The returned function tells the user if its answer is lost. */
function beginUpload(form: UploadingForm): (left: UnsentFile<NamedFile>[]) => void {
  if (!form.uploadIsChange) return () => {};
  const ends = [beginChange(), leaving.beginRequest({ isChange: true, sentForms: [form] })];
  return (left) => {
    for (const end of ends) end();
    const isLost = left.some((file) => file.isLost);
    if (isLost) tellLostAnswer(() => form.runFormHandler?.(VFEC.ANSWER_LOST));
  };
}

/** The callers that wait for a form's running upload. */
const runs = new WeakMap<object, ((isComplete: boolean, entries: FileEntry[]) => void)[]>();

/**
 * Sends the waiting files of the visible panels, including those that the user adds in the meantime. Calls back once if
 * the user has removed all that aren't stored, or else calls `failure` once when all requests have ended. A call during an
 * upload joins that one, so that no file is stored twice.
 *
 * Once the form has ended, nothing more is sent, and only those hear of the end whose upload is itself the change. The user
 * has gone on without the answer then, and still has to read what has become of it.
 */
export function uploadFile(
  form: UploadingForm,
  callback?: (result: UploadResult) => void,
  failure?: () => void,
): void {
  const goOn = (isComplete: boolean, FileData: FileEntry[]) => {
    if (form.hasEnded) {
      if (!form.uploadIsChange) return;
      if (FileData.length > 0) callback?.({ FileData });
      else failure?.();
    } else if (isComplete) uploadFile(form, callback, failure);
    else failure?.();
  };
  const panels = shownPanelsOf(form);
  const waiting = panels.filter(hasWaiting);
  if (runs.has(form)) {
    runs.get(form)?.push(goOn);
  } else if (waiting.length > 0) {
    const callers = [goOn];
    runs.set(form, callers);
    const endUpload = beginUpload(form);
    const showEnd = form.wrapper?.showUpload?.();
    sendAll(waiting, (left, entries) => {
      runs.delete(form);
      endUpload(left);
      showEnd?.(left);
      const isComplete = left.every(({ isRemoved }) => isRemoved);
      for (const caller of callers) caller(isComplete, entries);
    });
  } else {
    const FileData = panels.flatMap(({ fileData }) => fileData);
    callback?.(FileData.length > 0 ? { FileData } : 'uploaded');
  }
}
