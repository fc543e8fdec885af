import { useNavigation, useRoute } from '@react-navigation/native';
import type { ParamListBase, RouteProp } from '@react-navigation/native';
import type { StackNavigationProp } from '@react-navigation/stack';

import { LinkSettings } from './link-settings';
import type { LinkFormProps } from './types';

export interface LinkSettingsScreenProps extends LinkFormProps {
	/** Whether the address is chosen in the link picker instead of typed in its row. */
	hasPicker?: boolean;
	/** Opens something else in place of the link picker. */
	onLinkCellPressed?: (options: { navigation: StackNavigationProp<ParamListBase> }) => void;
}

/** Link settings on a screen of a sheet, to which the link picker returns. */
export function LinkSettingsScreen({
	hasPicker = false,
	onLinkCellPressed,
	...props
}: LinkSettingsScreenProps) {
	const navigation = useNavigation<StackNavigationProp<ParamListBase>>();
	const { params } = useRoute<RouteProp<Record<string, { inputValue?: string } | undefined>>>();
	const inputValue = params?.inputValue ?? props.url ?? '';

	const openPicker = () =>
		onLinkCellPressed
			? onLinkCellPressed({ navigation })
			: navigation.navigate('linkPicker', { inputValue });

	return (
		<LinkSettings
			{...props}
			urlValue={inputValue}
			onLinkCellPressed={hasPicker ? openPicker : undefined}
		/>
	);
}
