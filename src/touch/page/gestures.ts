import '#kit/document/gestures/gestures';
import { $ } from '#kit/document/jquery';
import '#kit/document/gestures/longPress';

// The server's scripts listen for this name of a tap.
$.event.special.vclick = { bindType: 'click', delegateType: 'click' };
