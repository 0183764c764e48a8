import '#touch/views/orgChart/orgRecord';
import '#touch/views/orgChart/orgView';
