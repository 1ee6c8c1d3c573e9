#pragma once

class Label;
class Node;

// The red dot with a number at a button: hidden at 0, "99+" above 99.
void showBadge(Node* badge, Label* number, int count);
