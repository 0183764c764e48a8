/**
 * Builds the settings that make the app choose a binding. `openAccount` lays them over the
 * standard ones, and the user's and the test's settings override them.
 */
const settingsOf = (framework: string, device: string, isHybrid: boolean, layout: string) => ({
  setFramework: framework,
  setDevice: device,
  setHybrid: String(isHybrid),
  setApplicaionLayout: layout,
  setTemplatesPath: `VAVAVUrezivudu/UITemplates/${framework}`,
});

/** The settings by which the app chooses each of its bindings. */
export const bindingSettings = {
  phone: settingsOf('jqtbs', 'M', true, 'ZAV'),
  desktop: settingsOf('ext', 'D', false, 'TAB'),
  touch: settingsOf('jqm', 'M', true, 'CARD'),
  web: settingsOf('jqui', 'D', false, 'STACK'),
};

/**
 * Follows the keys above, so a new entry there is a valid binding at once.
 */
export type Binding = keyof typeof bindingSettings;
