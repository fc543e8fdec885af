export { type FetchHandler, type FetchOptions, apiFetch, setFetchHandler } from './handler';
export { readRecords, request } from './request';
