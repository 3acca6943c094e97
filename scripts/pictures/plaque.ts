// The board behind the map's captions. The page stretches it, so all its character sits within 64 of the edge.
import { inside, solid } from './paint';

const BOARD = '<rect x="10" y="8" width="236" height="232" rx="62"/>';
const PAPER = '<rect x="24" y="22" width="208" height="204" rx="50"/>';
export const plaque = solid('wood', BOARD) + solid('cream', PAPER) + inside(PAPER, '');
