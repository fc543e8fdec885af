import { store, useSettings } from '@veltrane/block-editor';
import {
	FooterMessageControl,
	PanelBody,
	UnitControl,
	__experimentalUseCustomUnits as useCustomUnits,
	getValueAndUnit,
} from '@veltrane/components';
import { createStyles, spacing } from '@veltrane/components/style';
import { useDispatch, useSelect } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { View, useWindowDimensions } from 'react-native';
import { toPoints } from './layout';
import {
	type Width,
	getWidthWithUnit,
	getWidths,
	isPercentageUnit,
	toWidthPrecision,
} from './widths';

const USUAL_UNITS = ['%', 'px', 'em', 'rem', 'vw'];

/** Returns the ids and widths of a block's columns. They don't change when the user types into a column. */
export function useColumns(clientId: string): { ids: readonly string[]; widths: readonly Width[] } {
	const ids = useSelect((select) => select(store).getBlockOrder(clientId), [clientId]);
	const widths = useSelect(
		(select) => ids.map((id) => select(store).getBlockAttributes(id)?.width as Width),
		[ids],
	);
	return { ids, widths };
}

/** Returns the units that the theme offers for the widths of columns. */
export function useWidthUnits() {
	const [availableUnits = USUAL_UNITS] = useSettings('spacing.units') as [string[]?];
	return useCustomUnits({ availableUnits });
}

interface WidthControlProps {
	columns: ReturnType<typeof useColumns>;
	index: number;
	units: ReturnType<typeof useWidthUnits>;
	label: string;
	settingLabel?: string;
}

/** A control for the width of one column. The other columns keep their widths. */
export function WidthControl({ columns, index, ...props }: WidthControlProps): ReactNode {
	const { updateBlockAttributes } = useDispatch(store);
	const { ids, widths } = columns;
	const unit = getValueAndUnit(widths[index])?.valueUnit ?? '%';
	const value = toWidthPrecision(getWidths(widths)[index]);
	const write = (number: number, nextUnit = unit) =>
		void updateBlockAttributes(ids[index]!, { width: getWidthWithUnit(number, nextUnit) });
	const isSlid = isPercentageUnit(unit);
	return (
		<UnitControl
			{...props}
			min={1}
			max={isSlid ? 100 : undefined}
			value={value}
			unit={unit}
			// A percentage is written only when the slider is released. Otherwise the columns would be laid
			// out at each of its steps.
			onChange={isSlid ? () => {} : (number) => write(number)}
			onComplete={(number) => write(number)}
			onUnitChange={(nextUnit) => write(value ?? toWidthPrecision(100 / ids.length)!, nextUnit)}
			preview={<ColumnsPreview columnWidths={widths} selectedColumnIndex={index} />}
		/>
	);
}

interface ColumnsPreviewProps {
	columnWidths: readonly Width[];
	selectedColumnIndex: number;
}

/** A small picture of all columns, in which one of them is marked. */
function ColumnsPreview({ columnWidths, selectedColumnIndex }: ColumnsPreviewProps): ReactNode {
	const styles = useStyles();
	const { width } = useWindowDimensions();
	return (
		<View style={styles.bar}>
			{toPoints(columnWidths, width).map((points, index) => (
				<View
					key={index}
					style={[{ flexGrow: points }, index === selectedColumnIndex && styles.marked]}
				/>
			))}
		</View>
	);
}

export const LayoutNote = (): ReactNode => (
	<PanelBody>
		<FooterMessageControl
			label={__('Note: Column layout may vary between themes and screen sizes')}
		/>
	</PanelBody>
);

const useStyles = createStyles((colors) => ({
	bar: {
		flexDirection: 'row',
		width: 24,
		height: 18,
		marginEnd: spacing.small,
		borderWidth: 1,
		borderColor: colors.icon,
	},
	marked: { backgroundColor: colors.icon },
}));
