// The desktop's module brings the whole toolkit, since settings name its classes by their type.
import './bars/separator';
import './base/container';
import './buttons/button';
import './fields/textField';
import './fields/triggerField';
import './layouts/cardLayout';
import './layouts/flowLayouts';
import './layouts/layout';
import './lists/listView';
import './menu/checkItem';
import './menu/menu';
import './panel/panel';
import './styles/sizes.css';
