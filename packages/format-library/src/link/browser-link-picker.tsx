import { useNavigation, useRoute } from '@react-navigation/native';
import type { ParamListBase, RouteProp } from '@react-navigation/native';
import type { StackNavigationProp } from '@react-navigation/stack';
import { LinkPicker } from '@veltrane/components';
import { screens } from './screens';

/**
 * The link picker of the browser edition. `LinkPickerScreen` waits until the phone's keyboard has disappeared.
 * In a browser, the next key may follow at once, and is meant for the text.
 */
export function BrowserLinkPicker({ onClose }: { onClose: () => void }) {
	const navigation = useNavigation<StackNavigationProp<ParamListBase>>();
	const { params } = useRoute<RouteProp<Record<string, { inputValue: string } | undefined>>>();
	return (
		<LinkPicker
			value={params?.inputValue ?? ''}
			onLinkPicked={({ url, title }) =>
				navigation.navigate(screens.settings, { inputValue: url, text: title })
			}
			onCancel={() => (navigation.canGoBack() ? navigation.goBack() : onClose())}
		/>
	);
}
