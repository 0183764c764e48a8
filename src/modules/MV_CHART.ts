import '#kit/charts/annotations/annotationStore';
import '#kit/charts/engine/registerEngine';
