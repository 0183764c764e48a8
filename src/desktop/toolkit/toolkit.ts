// The desktop's module brings the whole toolkit, since settings name its classes by their type.
import './base/container';
import './buttons/button';
import './fields/textField';
import './fields/triggerField';
import './layouts/layout';
import './panel/panel';
import './styles/sizes.css';
