import { expect, test } from 'vitest';
import { untypedRegistry as VLCR } from '#core/registries/componentRegistry';
import { preferences, systemPreferences } from '../preferences/preferences';
import { applicationLayout, type LayoutConfiguration } from './applicationLayout';

class Header {}

const config: LayoutConfiguration = {};

function configure(changes: LayoutConfiguration): void {
  Object.assign(config, changes);
}

test('answers come from the configuration of the preferred layout', () => {
  expect(applicationLayout.isHeaderEnabled()).toBe(false);
  preferences.setApplicaionLayout('ZAV');
  systemPreferences.setFramework('jqtbs');
  VLCR.registerCmp({ CONFIG: 'APPLICATION_LAYOUT', LAYOUT: 'ZAV' }, function Configuration() {
    return config;
  } as never);
  VLCR.registerCmp({ COMPONENT: 'zavheader', APPLICATION_FW: 'JQTBS' }, Header);
  applicationLayout.initializeApplicationLayoutMetadata();

  configure({ headerConfig: { enabled: false, heightInPx: 80, position: 'fixed' } });
  expect(applicationLayout.getHeaderHeightInPx()).toBe(0);
  expect(applicationLayout.getHeaderPosition()).toBe('fixed');
  expect(applicationLayout.getHeaderComponent()).toBeUndefined();

  configure({ headerConfig: { enabled: true, heightInPx: 80, component: 'zavheader' } });
  const header = applicationLayout.getHeaderComponent();
  expect(header).toBeInstanceOf(Header);
  const another = applicationLayout.getHeaderComponent();
  expect(another).not.toBe(header);
  expect(applicationLayout.getHeaderHeightInPx()).toBe(80);
  expect(applicationLayout.getFooterHeightInPx()).toBe(0);

  configure({ headerConfig: undefined });
  expect(applicationLayout.getHeaderComponent()).toBe(another);
  expect(applicationLayout.getHeaderHeightInPx()).toBe(80);
  expect(applicationLayout.getHeaderPosition()).toBe('fixed');
  expect(applicationLayout.getWorkSpaceLayoutConfig()).toEqual({});
});
