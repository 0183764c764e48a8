import '#desktop/formContainers/app/appRenderer';
import '#desktop/formContainers/window/windowRenderer';
