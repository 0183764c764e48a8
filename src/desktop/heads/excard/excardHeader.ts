import { frameworkText } from '#core/texts/frameworkText';
import { ownGlobal } from '#core/values/ownGlobal';
import { pictureAddress } from '#kit/session/userPicture';
import { Panel } from '../../toolkit/panel/panel';
import { createLogo } from '../header/logo';
import { userDetails } from '../header/userDetails';
import '../../controls/scrolling/buttonScrollingPanel';
import '../../userPicture/userPictures';
import './masterScreen';
import '../header/header.css';
import './excard.css';

declare global {
  /** The page of an installation may set the width of the row of workspaces. */
  var scrollPanelWidth: number | undefined;
}

/** Shows the workspaces in a row that scrolls, with the user at one side and the logo at the other. */
export class ExcardHeader extends Panel {
  constructor() {
    const scrollPanelWidth = ownGlobal('scrollPanelWidth');
    super({
      cls: 'vq-desktop-head excardheaderpanel',
      height: 75,
      layout: 'row',
      items: [
        {
          xtype: 'wux-userimage-menulayout',
          cls: 'wuxuserimage-wrap-layoutmenu',
          width: 58,
          height: 58,
          tip: frameworkText('LBL_USER_IMAGE', 'User Image'),
          URL: pictureAddress('GET'),
        },
        userDetails({ prefix: 'menulayout', hasTime: false }),
        {
          xtype: 'buttonscrollpanel',
          ...(scrollPanelWidth ? { width: Number(scrollPanelWidth) } : { flex: 1 }),
          cls: 'excardheaderworkspace',
          amountOfxScroll: 100,
          scrollCmp: { xtype: 'excard-master-screen' },
        },
        { cls: 'excardlogo-con', html: createLogo() },
      ],
    });
  }
}
