import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { ParentLayout } from '#kit/layouts/parentLayout';

VLCR.registerCmp({ COMP_TYPE: 'PARENT_LAYOUT_CONTAINER' }, ParentLayout);
publish('vq.lib.parentLayoutContainer', ParentLayout);
