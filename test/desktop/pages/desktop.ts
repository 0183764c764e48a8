// These styles belong to the desktop's page. All others come with its modules.
import '#core/styles/styles';
import '#kit/styles/styles';
import '#desktop/ux';
