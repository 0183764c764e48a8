import { VABR } from '#core/registries/handlerRegistries';
import { vq } from '#core/root';
import { ownGlobal } from '#core/values/ownGlobal';
import { closeContainer, stateOfForm } from '#forms/containers/openContainers';
import type { ActionConfig } from '#forms/contract/container';
import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import { downloadProvider } from '#metadata/moduleLoading/downloadProvider';
import { listenToForm } from '../../common/forms/formListener';
import { ids } from '../ids';
import { addressFields } from './address';
import { deleteAddress, readRow, writeRow } from './addressRows';

declare global {
  /** The wizard whose address was opened last. */
  var frmDataVal: FormManager | undefined;
}

interface AddressEdit {
  wizard: FormManager;
  index: number;
  /** The form in the window, as soon as its scripts are there. */
  form?: FormManager;
}

let lastEdit: AddressEdit | undefined;

const isOpen = (edit: AddressEdit | undefined): boolean => edit?.form?.hasEnded === false;

function close(form: FormManager): void {
  closeContainer(stateOfForm(form)?.container);
  form.destroy();
}

function open(edit: AddressEdit): void {
  const { wizard, index } = edit;
  const Manager = vq.form?.FormManager;
  const containers = ownGlobal('WUXFORMCONTAINER');
  if (!Manager || !containers || lastEdit !== edit) return;
  const modelData = { ...wizard.getModelData(), ...readRow(wizard, index), index };
  const form = new Manager({ formId: ids.addressForm, modelData, readsTexts: false });
  edit.form = form;
  globalThis.frmDataVal = wizard;
  // Without its wizard the window could save nothing.
  wizard.own(() => close(form));
  const config = { formConRenderType: 'WINDOW', EXIT_ACTION: 'CANCEL' } as const;
  containers.getWindowByFormObj(form, ids.addressContainer, config, () => form.destroy());
}

function endLastEdit(): void {
  if (lastEdit?.form && isOpen(lastEdit)) close(lastEdit.form);
  lastEdit = undefined;
}

/** Opens a copy of a row in a window. Only saving changes the wizard. */
export function editAddress(wizard: FormManager, index: number): void {
  const isSameRow = lastEdit?.wizard === wizard && lastEdit.index === index;
  // A second tap may come before the window of the first one covers the buttons.
  if (isSameRow && isOpen(lastEdit)) return;
  endLastEdit();
  const edit = { wizard, index };
  lastEdit = edit;
  WUXDOWNLOADMGR.requestScripts(
    downloadProvider.getMergedArray(['FORM_CONTAINER']),
    wizard.whileAlive(() => open(edit)),
  );
}

/** The rows below a deleted one move up, so a window that is still on its way would save into the wrong row. */
export function removeAddress(wizard: FormManager, index: number): void {
  if (lastEdit?.wizard === wizard) endLastEdit();
  deleteAddress(wizard, index);
}

function saveAddress({ formObj: form }: ActionConfig): void {
  const wizard = ownGlobal('frmDataVal');
  if (!wizard || !form.isFormValid()) return;
  const address = form.getModelData();
  writeRow(wizard, Number(address.index), address);
  close(form);
}

/** Fills the model of the address form with all fields of an address. */
function completeAddress(form: FormManager): void {
  const { model } = form;
  form.registerHandler(VFEC.PRE_INITIALIZE, () => {
    for (const itemId of addressFields) model.updateField(itemId, model.getValue(itemId) ?? '');
  });
}

VABR.registerHandler('SAVE_ADDRESS', ids.addressContainer, saveAddress);
listenToForm(ids.addressForm, completeAddress, 'vq.form.AddressMulFrmContainer');
