import { createClientId } from '@veltrane/blocks';
import { createProvider } from '@veltrane/compose';
import type { Notice } from '@veltrane/notices';
import { useMemo, useState } from 'react';
import type { ReactNode } from 'react';

import { NoticeList } from '../../basics/notice';

type OwnNotice = Pick<Notice, 'id' | 'status' | 'content'> & Partial<Notice>;

export interface NoticesProps {
	noticeList: readonly OwnNotice[];
	noticeOperations: {
		/** Shows a notice, also beside another with the same id. */
		createNotice: (notice: Omit<OwnNotice, 'id'> & { id?: string }) => void;
		createErrorNotice: (content: string) => void;
		removeNotice: (id: string) => void;
		removeAllNotices: () => void;
	};
	/** The notices, to be placed where they are to show; false when there are none. */
	noticeUI: ReactNode;
}

function useNotices(): NoticesProps {
	const [noticeList, setNoticeList] = useState<readonly OwnNotice[]>([]);
	const noticeOperations = useMemo((): NoticesProps['noticeOperations'] => {
		const createNotice: NoticesProps['noticeOperations']['createNotice'] = (notice) =>
			setNoticeList((list) => [...list, { ...notice, id: notice.id || createClientId() }]);
		return {
			createNotice,
			createErrorNotice: (content) => createNotice({ status: 'error', content }),
			removeNotice: (id) => setNoticeList((list) => list.filter((notice) => notice.id !== id)),
			removeAllNotices: () => setNoticeList([]),
		};
	}, []);
	return {
		noticeList,
		noticeOperations,
		noticeUI: noticeList.length > 0 && (
			<NoticeList notices={noticeList} onRemove={noticeOperations.removeNotice} />
		),
	};
}

/** Gives the view notices of its own, apart from those of the editor. */
export const withNotices = createProvider(useNotices, 'withNotices');
