import '../../common/styles/screenParts';
import '../administration/recommendations';
import '../templates/lists/lists.css';
import '../templates/parts/incidentParts.css';
import './officers.css';
import './officerList';
import './statusChart';
import './statusCounters';
import './statusGrid';

export { forgetOfficer } from './dashboardChoice';
