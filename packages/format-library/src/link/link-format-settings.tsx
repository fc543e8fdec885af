import { useNavigation } from '@react-navigation/native';
import type { ParamListBase } from '@react-navigation/native';
import type { StackNavigationProp } from '@react-navigation/stack';
import { BottomSheet, BottomSheetContext } from '@veltrane/components';
import { useColors } from '@veltrane/components/style';
import { __ } from '@veltrane/i18n';
import { external, textColor } from '@veltrane/icons';
import { type ReactNode, useContext } from 'react';
import { screens } from './screens';
import { type LinkSettingsOptions, useLinkSettings } from './use-link-settings';

const { Cell, LinkCell, SwitchCell } = BottomSheet;

/** The rows of the link's sheet: address, text, "Open in new tab" and "Remove link". */
export function LinkFormatSettings(props: LinkSettingsOptions): ReactNode {
	const link = useLinkSettings(props);
	const navigation = useNavigation<StackNavigationProp<ParamListBase>>();
	const { shouldEnableBottomSheetMaxHeight } = useContext(BottomSheetContext);
	const { danger } = useColors();
	const hasAddress = link.address !== '';

	const openPicker = () => {
		shouldEnableBottomSheetMaxHeight(false);
		navigation.navigate(screens.picker, { inputValue: link.address, onType: link.onType });
	};
	return (
		<>
			<LinkCell value={link.address} onPress={openPicker} />
			<Cell
				icon={textColor}
				label={__('Link text')}
				value={link.text}
				valuePlaceholder={__('Add link text')}
				onChangeValue={link.setText}
				onSubmit={link.submit}
				separatorType={hasAddress ? undefined : 'none'}
			/>
			{hasAddress && (
				<>
					<SwitchCell
						icon={external}
						label={__('Open in new tab')}
						value={link.opensInNewTab}
						onValueChange={link.setOpensInNewTab}
						separatorType="fullWidth"
					/>
					<Cell
						label={__('Remove link')}
						labelStyle={{ color: danger }}
						separatorType="none"
						onPress={link.remove}
					/>
				</>
			)}
		</>
	);
}
