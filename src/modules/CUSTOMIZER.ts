import '#reports/customizer/panel/customizerPanel';
import '#reports/customizer/columns/columnList';
import '#reports/customizer/filterTab/filterTab';
import '#reports/customizer/axisTab/axisTab';
import '#reports/customizer/pivotTab/pivotTab';
