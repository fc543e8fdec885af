import { useNavigation, useRoute } from '@react-navigation/native';
import type { ParamListBase, RouteProp } from '@react-navigation/native';
import type { StackNavigationProp } from '@react-navigation/stack';
import { useEvent } from '@veltrane/compose';
import { useEffect, useMemo, useRef } from 'react';
import { Keyboard } from 'react-native';

import { LinkPicker } from './link-picker';
import type { PickedLink } from './link-suggestion';

interface LinkPickerScreenProps {
	/** The screen that receives the picked address as the parameter `inputValue`, and its title as `text`. */
	returnScreenName: string;
}

/** How long the keyboard takes to disappear, in milliseconds. */
const KEYBOARD_TIME = 100;

/** The parameters of the picker's route. */
interface LinkPickerParams {
	/** The initial text. */
	inputValue: string;
	/** Called at a desk with the address that is typed, or with an empty text while it is none. */
	onType?: (address: string) => void;
}

/** The link picker as a screen of a sheet. */
export function LinkPickerScreen({ returnScreenName }: LinkPickerScreenProps) {
	const navigation = useNavigation<StackNavigationProp<ParamListBase>>();
	const { params } = useRoute<RouteProp<Record<string, LinkPickerParams>>>();
	const { inputValue } = params;
	// At a desk, one closes a sheet by a click beside it, and means to keep what was typed.
	const onType = typeof document === 'undefined' ? undefined : params.onType;
	const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
	useEffect(() => () => clearTimeout(timer.current), []);

	const leave = (go: () => void) => {
		Keyboard.dismiss();
		clearTimeout(timer.current);
		timer.current = setTimeout(go, KEYBOARD_TIME);
	};
	const onLinkPicked = useEvent(({ url, title }: PickedLink) =>
		leave(() => navigation.navigate(returnScreenName, { inputValue: url, text: title })),
	);
	const onCancel = useEvent(() => leave(() => navigation.goBack()));

	return useMemo(
		() => <LinkPicker value={inputValue} {...{ onType, onLinkPicked, onCancel }} />,
		[inputValue, onCancel, onLinkPicked, onType],
	);
}
