import { type DrawnItem, drawnInForm, isShown, type WalkedForm } from '../checks/formWalk';
import { mandatoryMessage } from '../checks/judge';
import type { FormField } from '../contract/field';
import type { UploadPanel } from '../contract/panels';
import type { FormWrapper } from '../contract/wrapper';
import type { FormManager } from '../manager/formManager';
import type { FileEntry, NamedFile, UnsentFile } from './uploadAnswer';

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

export const hasWaitingFiles = (form: WalkedForm): boolean => shownPanelsOf(form).some(hasWaiting);

function checkPanel(panel: UploadPanel): boolean {
  const isMandatory = panel.allowBlank === false && !panel.isDisabled?.();
  if (!isMandatory) return true;
  const hasFile = panel.fileUploadedFlag || hasWaiting(panel);
  if (hasFile) panel.clearInvalid();
  else panel.markInvalid(panel.missingFileText ?? mandatoryMessage(panel.elemLabel));
  return hasFile;
}

/** Marks each mandatory panel that has neither a waiting nor a stored file. */
export const checkUploadPanels = (panels: UploadPanel[]): boolean =>
  panels.map(checkPanel).every(Boolean);

export function isUploadPanelValid(form: WalkedForm): boolean {
  const inSight = [...drawnInForm(form)].filter(({ field, isShut }) => !isShut && isShown(field));
  return checkUploadPanels(panelsAmong(inSight));
}

export function resetUploadPanel(form: WalkedForm): void {
  for (const panel of panelsOf(form)) panel.resetUploadPanel();
}

/**
 * Counts files, because one binding sends a request for each panel, and another for each file. The
 * files of a panel are counted only before it sends them, since a handler for an earlier panel may
 * have changed them.
 */
function sendAll(panels: UploadPanel[], done: (left: UnsentFile<NamedFile>[]) => void): void {
  const total = panels.reduce((sum, panel) => sum + panel.uploadReady().length, 0);
  const left: UnsentFile<NamedFile>[] = [];
  let open = 0;
  let isStarting = true;
  const endWhenAnswered = () => {
    if (open === 0 && !isStarting) done(left);
  };
  for (const [index, panel] of panels.entries()) {
    const count = panel.uploadReady().length;
    if (count === 0) continue;
    open += count;
    const report: Parameters<UploadPanel['uploadFiles']>[0] = ({ stored, unsent }) => {
      open -= stored.length + unsent.length;
      left.push(...unsent);
      endWhenAnswered();
    };
    panel.uploadFiles(report, index + 1, total);
  }
  isStarting = false;
  endWhenAnswered();
}

interface UploadingForm extends WalkedForm, Pick<FormManager, 'hasEnded'> {
  wrapper?: Pick<FormWrapper, 'showUpload'>;
}

/** The callers that wait for a form's running upload. */
const runs = new WeakMap<object, ((areAllStored: boolean) => void)[]>();

/**
 * Sends the waiting files of the visible panels, including those that the user adds in the
 * meantime. Calls back once if all are stored, or else calls `failure` once when all requests have
 * ended. A call during an upload joins that one, so that no file is stored twice.
 */
export function uploadFile(
  form: UploadingForm,
  callback?: (result: UploadResult) => void,
  failure?: () => void,
): void {
  const goOn = (areAllStored: boolean) => {
    if (form.hasEnded) return;
    if (areAllStored) uploadFile(form, callback, failure);
    else failure?.();
  };
  const panels = shownPanelsOf(form);
  const waiting = panels.filter(hasWaiting);
  if (runs.has(form)) {
    runs.get(form)?.push(goOn);
  } else if (waiting.length > 0) {
    const callers = [goOn];
    runs.set(form, callers);
    const showEnd = form.wrapper?.showUpload?.();
    sendAll(waiting, (left) => {
      runs.delete(form);
      showEnd?.(left);
      for (const caller of callers) caller(left.length === 0);
    });
  } else {
    const FileData = panels.flatMap(({ fileData }) => fileData);
    callback?.(FileData.length > 0 ? { FileData } : 'uploaded');
  }
}
