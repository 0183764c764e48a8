// The desktop's page has these styles. All others come with its modules.
import '#core/styles/styles';
import '#kit/styles/styles';
import '#desktop/ux';
