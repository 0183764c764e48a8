import { expect, test } from 'vitest';
import { appContainers } from './appContainers';

test('the list of all apps outlives changes of the containers', () => {
  const [mail, map] = [[{ APP_ID: 'MAIL' }], [{ APP_ID: 'MAP' }]];
  appContainers.setAllApps(mail);
  expect([appContainers.getAllApps(), appContainers.getAppContainerMetadata('F1')]).toEqual([
    undefined,
    undefined,
  ]);
  appContainers.setAppMetaData({ F1: { BUNDLE_KEY: 'apps' } });
  expect(appContainers.getAppContainerMetadata()).toEqual({ F1: { BUNDLE_KEY: 'apps' } });
  appContainers.setAllApps(mail);
  appContainers.setAppMetaData({ F2: { BUNDLE_KEY: 'more' }, ALL_APPS: map });
  expect(appContainers.getAppContainerMetadata()).toEqual({
    F2: { BUNDLE_KEY: 'more' },
    ALL_APPS: mail,
  });
  expect(appContainers.getAppContainerMetadata('F2')).toEqual({ BUNDLE_KEY: 'more' });
});
