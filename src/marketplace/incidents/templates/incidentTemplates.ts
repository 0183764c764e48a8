// The metadata of widgets and forms names the templates, which load by themselves. These are the modules that they
// need.
import '#kit/responsive/tips';
import '../../common/styles/screenParts';
import './details/details.css';
import './lists/lists.css';
import './parts/incidentParts.css';
import './thread/thread.css';
