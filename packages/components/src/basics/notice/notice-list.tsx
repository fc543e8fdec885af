import { useDispatch, useSelect } from '@veltrane/data/react';
import { store } from '@veltrane/notices';
import { StyleSheet, View } from 'react-native';

import { Notice, type NoticeProps } from './notice';

export interface NoticeListProps {
	/** Shown in place of the editor's own notices. */
	notices?: ReadonlyArray<Omit<NoticeProps, 'onNoticeHidden'>>;
	/** Called with a notice's id when it has gone; removes it from the editor's own otherwise. */
	onRemove?: (id: string) => void;
}

/** Shows notices over the content, the newest on top. */
export function NoticeList({ notices, onRemove }: NoticeListProps) {
	const own = useSelect((select) => select(store).getNotices(), []);
	const { removeNotice } = useDispatch(store);
	const shown = notices ?? own;
	if (shown.length === 0) {
		return null;
	}
	return (
		<View style={styles.list}>
			{shown.map(({ id, content, status, spokenMessage }) => (
				<Notice
					key={id}
					{...{ id, content, status, spokenMessage }}
					onNoticeHidden={onRemove ?? ((hidden) => removeNotice(hidden))}
				/>
			))}
		</View>
	);
}

const styles = StyleSheet.create({
	list: { position: 'absolute', top: 0, alignSelf: 'center', alignItems: 'center', zIndex: 102 },
});
