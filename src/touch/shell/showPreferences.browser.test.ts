import { expect, it, vi } from 'vitest';
import { vq } from '#core/root';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { downloadProvider } from '#metadata/moduleLoading/downloadProvider';
import '#metadata/moduleLoading/touchModules';
import { systemPreferences } from '#metadata/preferences/preferences';
import './showPreferences';

it('the preferences open as a form, which gets the workspaces to choose from', () => {
  const requestScripts = vi.fn((_: string[], done: () => void) => done());
  const getWindowByFormObj = vi.fn();
  const FormManager = vi.fn(function (this: object, config: object) {
    Object.assign(this, config);
  });
  vi.stubGlobal('WUXDOWNLOADMGR', { requestScripts });
  vi.stubGlobal('WUXFORMCONTAINER', { getWindowByFormObj });
  Object.assign(vq, { form: { FormManager } });
  vi.spyOn(workspaceMetadata, 'getWorkspacesDetail').mockReturnValue('[]');
  systemPreferences.setFramework('jqm');
  downloadProvider.reInitConstantobj();

  vq.showPreferences();
  expect(requestScripts.mock.calls[0]?.[0]).toEqual([
    'FORM_FRAMEWORK',
    'jqm_FORM_COMPONENTS',
    'FORM_CONTAINER_FRAMEWORK',
    'jqm_FORM_CONTAINER_FRAMEWORK',
    'WSPACE_PREF_FORMS',
  ]);
  const [form, containerId] = getWindowByFormObj.mock.calls[0] ?? [];
  expect(form).toMatchObject({
    formId: 'UPDATE_PREF_FORM',
    extraParams: { WSLIST: '[]', hash: false, target: 'ACC_SERV_WSPACE' },
  });
  expect(containerId).toBe('UPDATE_PREF_FORM_CONTAINER');
});
