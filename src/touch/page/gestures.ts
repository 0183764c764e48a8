import '#kit/document/gestures';
import { $ } from '#kit/document/jquery';
import '#kit/document/longPress';

// The server's scripts listen for this name of a tap.
$.event.special.vclick = { bindType: 'click', delegateType: 'click' };
