/*
 * Lists the dashboard's boxes that have no records of their own, four from template files and one
 * from inline markup.
 */
import { templateTile, withoutHeader } from '../../builders/screenTemplates';
import { inlineTemplate, widget } from '../../builders/widgets';

/**
 * The link has no target of its own. Its `data-zav-do` attribute names the action for a tap.
 */
const policyLink = inlineTemplate(
  `<div class="zav-tile"><p>{{getBundleValue "fulfilment" "INCIDENT_POLICY_NOTE"}}</p>
<a class="zav-tile__link" href="#" data-zav-do="incident-policy">{{getBundleValue "fulfilment" "READ_INCIDENT_POLICY"}}</a></div>`,
);

export const aboutBoxes = [
  templateTile('TEMPLATE_2_APP', 'Template_2', withoutHeader),
  templateTile('TEMPLATE_3_APP', 'Template_3', withoutHeader),
  templateTile('MANAGE_CATALOG_APP', 'manage-catlog', withoutHeader),
  templateTile('NEW_AT_ZAV_APP', 'new_at_zav', withoutHeader),
  widget('INCIDENT_POLICY_APP', 'TEMPLATE', {
    view: { VIEW_DISPLAY_NM: 'LBL_INCIDENT_POLICY_APP', TEMPLATE_CONFIG: policyLink },
  }),
];
