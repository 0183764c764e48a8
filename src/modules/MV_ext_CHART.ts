import '#kit/charts/annotations/annotationStore';
import '#desktop/views/chart/chartPanel';
