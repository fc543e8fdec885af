import { useNavigation, useRoute } from '@react-navigation/native';
import type { ParamListBase, RouteProp } from '@react-navigation/native';
import type { StackNavigationProp } from '@react-navigation/stack';
import { useEvent } from '@veltrane/compose';
import { toHref } from '@veltrane/url/link';
import { useEffect, useState } from 'react';

import { useAddressInPicker } from '../link-picker';
import { LinkSettings } from './link-settings';
import type { LinkFormProps } from './types';

export interface LinkSettingsScreenProps extends LinkFormProps {
	/** Whether the address is chosen in the link picker instead of typed in its row. */
	hasPicker?: boolean;
	/** Whether a sheet begins with the link picker. At a desk, it does so anyway for a new link. */
	startsInPicker?: boolean;
	/** Called instead of opening the link picker. */
	onLinkCellPressed?: (options: { navigation: StackNavigationProp<ParamListBase> }) => void;
}

/** Link settings on a screen of a sheet, to which the link picker returns. */
export function LinkSettingsScreen({
	hasPicker = false,
	startsInPicker = false,
	onLinkCellPressed,
	...props
}: LinkSettingsScreenProps) {
	const navigation = useNavigation<StackNavigationProp<ParamListBase>>();
	const { params } = useRoute<RouteProp<Record<string, { inputValue?: string } | undefined>>>();
	// The route keeps the last picked address even after the screen has changed to the settings of another
	// link. So an address counts only if the parameters have changed since these settings opened the picker.
	const [asked, setAsked] = useState<{ params: typeof params }>();
	const picked = asked && params !== asked.params ? params?.inputValue : undefined;

	const [typed, onType] = useAddressInPicker();
	const take = useEvent(() => {
		if (typed.current) props.setAttributes({ url: toHref(typed.current) });
		onType();
	});
	// Runs when the user closes the sheet or, in a sidebar, goes on to another block.
	useEffect(() => take, [props.isVisible, take]);

	const openPicker = () => {
		setAsked({ params });
		if (onLinkCellPressed) {
			onLinkCellPressed({ navigation });
		} else {
			navigation.navigate('linkPicker', { inputValue: props.url ?? '', onType });
		}
	};

	const start = useEvent(() => {
		const hasSheet = hasPicker && props.withBottomSheet;
		// At a desk, one types the address of a new link at once.
		const isWanted = startsInPicker || (!props.url && typeof document !== 'undefined');
		if (hasSheet && isWanted) openPicker();
	});
	useEffect(() => start(), [start]);

	return (
		<LinkSettings
			{...props}
			urlValue={picked}
			onLinkCellPressed={hasPicker ? openPicker : undefined}
		/>
	);
}
