import '#phone/formContainers/app/appRenderer';
import '#phone/formContainers/window/windowRenderer';
