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

/** The columns of a block and their widths. Neither changes with what is written in them. */
export function useColumns(clientId: string): { ids: readonly string[]; widths: readonly Width[] } {
	const ids = useSelect((select) => select(store).getBlockOrder(clientId), [clientId]);
	const widths = useSelect(
		(select) => ids.map((id) => select(store).getBlockAttributes(id)?.width as Width),
		[ids],
	);
	return { ids, widths };
}

/** The units that the theme offers to the block that this view stands in. */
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

/** Sets the width of one column. The others keep theirs. */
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
			// The columns would be laid out anew at every point that a finger passes.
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

/** All columns in small, with one of them marked. */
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
