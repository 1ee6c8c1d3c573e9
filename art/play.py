def play(score, file):
    pass
