import { useDispatch, useSelect } from '@veltrane/data/react';
import { store } from '@veltrane/notices';
import { StyleSheet, View } from 'react-native';

import { Notice, type NoticeProps } from './notice';

export interface NoticeListProps {
	/** Notices that are shown instead of those in the editor's store. */
	notices?: ReadonlyArray<Omit<NoticeProps, 'onNoticeHidden'>>;
	/**
	 * Called with the id of a notice that has disappeared. Without this function, the notice is removed from
	 * the editor's store.
	 */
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
